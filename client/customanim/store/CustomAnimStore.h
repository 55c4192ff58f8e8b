#pragma once

#include "engine/store/FileLock.h"
#include "engine/store/MessagePack.h"

// Animations in a folder: a file for each, and the enciphered file "animIndex" that lists them in the player's order.
// Each change is on the disk when the call returns. Whatever happens meanwhile, the old or the new state is there
// afterwards; when a change can't be written, everything is as before. Several programs can use one folder: a
// change takes over what the others have changed.
class CustomAnimStore
{
public:
    struct AnimContents
    {
        std::string guid; // names the animation; another one after each save
        std::string name; // that lists show
        engine::Bytes rawData;
        std::string version; // of the pack in rawData

        void Describe(engine::Fields& fields) { fields(NAMED(guid, name, rawData, version)); }
    };
    enum class ECompress
    {
        None,
        Zip
    };

    // Reads the index and the animations. Damaged files stay on the disk, the index under another name;
    // then all animations in the folder are listed anew.
    void Open(std::filesystem::path folder, std::string passPhrase);
    void TakeOver(); // what other programs have changed

    std::vector<std::string> animGuids() const;
    int permanentCount() const;
    const AnimContents* LoadAnimation(std::string_view guid) const; // none when there is no such animation
    struct Info
    {
        std::string name;
        bool permanent; // has a file
    };
    std::optional<Info> GetAnimationInfo(std::string_view guid) const;

    // Replaces the animation, or adds one at the end. Answers its new guid; none when it can't be written.
    [[nodiscard]] std::optional<std::string> SaveAnimation(std::string_view guid, std::string rawData,
        std::string_view version, const std::optional<std::string>& nameOverride);
    [[nodiscard]] bool DeleteAnimation(std::string_view guid);
    // Those that aren't named stay in their order behind the others.
    [[nodiscard]] bool ShuffleIndexBasedOn(const std::vector<std::string>& guids);

    // --- Whole files, as others could send them
    struct CompressedAnimation
    {
        ECompress compress = ECompress::None;
        std::string data;
    };
    std::optional<CompressedAnimation> GetCompressedAnimationData(std::string_view guid) const;
    enum class Keep
    {
        Permanently,
        Temporarily // without a file, until PurgeTemporaryAnimations
    };
    void SetCompressedAnimationData(std::string_view guid, const CompressedAnimation& animation, Keep keep);
    void PurgeTemporaryAnimations();

    static std::optional<AnimContents> ToContents(std::string_view bytes, ECompress compress);
    static std::string FromContents(const AnimContents& contents, ECompress compress);
    static std::string GetMD5Hash(std::string_view bytes); // 32 upper-case digits

protected:
    struct AnimMeta
    {
        std::string filePath; // in the folder; none: temporary
        std::string md5sum;   // of the file
        ECompress compress = ECompress::None;
        std::shared_ptr<const AnimContents> contents; // not in the index

        void Describe(engine::Fields& fields) { fields(NAMED(filePath, md5sum, compress)); }
    };
    struct Index
    {
        std::vector<AnimMeta> anims;
        void Describe(engine::Fields& fields) { fields(NAMED(anims)); }
    };

    static constexpr std::string_view indexName = "animIndex", lockName = "animIndex.lock";
    static std::optional<Index> ReadIndex(std::string_view cipherText, std::string_view passPhrase);
    static std::string WriteIndex(const Index& index, std::string_view passPhrase);

private:
    static constexpr const char* newSuffix = ".new";
    std::filesystem::path indexPath() const { return folder / indexName; }
    std::filesystem::path PathOf(const AnimMeta& meta) const { return folder / meta.filePath; }
    std::filesystem::path NewPathOf(const AnimMeta& meta) const { return folder / (meta.filePath + newSuffix); }

    // Keeps other programs from the folder, and knows what they have changed before.
    struct Alone
    {
        explicit Alone(CustomAnimStore& store);
        engine::FileLock lock;
    };

    std::optional<Index> LoadIndexFile() const; // none when there is no such file
    void LoadAnimations();
    Index FindAnimations() const;
    bool LoadAnimContents(AnimMeta& meta) const;
    bool SaveAnimContents(AnimMeta meta, size_t place);
    bool SaveIndexFile(Index changed);
    size_t Find(std::string_view guid) const; // the number of entries when there is none

    std::filesystem::path folder;
    std::string passPhrase;
    Index index;
};
