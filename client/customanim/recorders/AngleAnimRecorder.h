#pragma once

#include "client/customanim/data/AngleAnimData.h"
#include "client/customanim/recorders/BaseAnimRecorder.h"

// The angle of one joint, in degrees.
class AngleAnimRecorder : public BaseAnimRecorder<AngleAnimData>
{
public:
    bool isRecording() const { return recordIndex >= 0; }
    void StartRecording(float time);
    void RecordAngleDegree(float time, float degree);
    float StopRecording(float time); // answers the first time after the recording

    // Between spans the joint stays as the last one left it. `hit` tells whether a span covers the time.
    float PlaybackAngleDegree(float time, float otherwise, bool& hit);
    float PlaybackAngleDegree(float time, float otherwise = 0)
    {
        bool hit;
        return PlaybackAngleDegree(time, otherwise, hit);
    }

    // Lets the recording begin in a pose, or return to one.
    void AddSmoothIn(float duration, float degree);
    void AddSmoothOut(float time, float duration, float degree);

    enum class Trim
    {
        Later, // with TrimPendings, or when the span is played
        AtOnce
    };
    void TrimHead(int index, float time, Trim trim);
    void TrimTail(int index, float time, Trim trim);
    void TrimPendings();

    void ResetData(std::vector<AngleAnimData> recordings);
    void DeleteDataChunkAt(int index);

private:
    AngleAnimData* FindToTrim(int index, float time);
    void Forget(const AngleAnimData& span);

    engine::Curve curve;           // of the span that is recorded, or was played last
    std::optional<int> curveStart; // that span's first tick
    int recordIndex = -1;
};
