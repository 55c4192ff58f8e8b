#pragma once

#include "client/kit/filter/LocalBadWords.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/Singleton.h"

// Looks through what players write for others to see. Two services are asked: one names the banned words, the other
// judges the text as a whole. Every question is answered once, in a later frame: when a service is slow, fails or isn't
// set up, the packaged list of words decides.
//     BadWordManager::Current().ContainsAsync(name, [this](bool bad) { ... });
class BadWordManager : public engine::Singleton<BadWordManager>
{
public:
    void ContainsAsync(const std::string& word, std::function<void(bool)> callback);
    // With stars in place of what is banned.
    void ReplaceAllAsync(const std::string& word, std::function<void(std::string)> callback);

    // Who writes, for the service that judges texts.
    static inline std::function<std::string()> account = [] { return std::string(); };

    // Of the deployment, in "TextFilter.xml". A service without an address or a key isn't asked.
    struct Services
    {
        std::string wordMatchAddress, wordMatchSecret; // the secret in hexadecimal digits
        std::string auditAddress, auditApplication, auditKey;
        void Describe(engine::Fields& fields);
    };
    Services services;

    void OnCreate() override;
    void OnFrame() override;

private:
    struct Question;
    using Asked = std::shared_ptr<Question>;
    using Answered = std::function<void(const std::vector<CensorMark>& marks, bool passed)>;

    void Ask(const std::string& text, Answered answered);
    void AskForWords(const Asked& question, int attempt, double deadline);
    void AskForAudit(const Asked& question);
    bool auditIsOn() const;

    std::optional<LocalBadWords> localWords;
    engine::HttpClient http;
    double auditOffUntil = 0;
    std::vector<Asked> due; // answered without a service
};
