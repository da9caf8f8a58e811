/*
 * Describes one helper in a job: who it is, when it started, how fast and how long it works and
 * how many places it fills. The values come from the constructor or from SetFromJSON, and Clear
 * puts the defaults back. The setters are private, so a participant is otherwise fixed once made.
 * ToJSONString and SetFromJSON rely on the same keys and must be changed together.
 */
using Jobs;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>A participant in a job. Several participants can share a job.</summary>
public sealed class QuorJobParticipantProfile : IProfile
{
    private const int None = int.MaxValue;

    public QuorJobParticipantProfile() { }

    public QuorJobParticipantProfile(
        int jobParticipantUID,
        float startingTime,
        float participationDuration,
        int participantBulk,
        JobParticipantType participantType,
        float workSpeed
    )
    {
        ParticipantUID = jobParticipantUID;
        StartingTime = startingTime;
        ParticipationDuration = participationDuration;
        ParticipantBulk = participantBulk;
        ParticipantType = participantType;
        WorkSpeed = workSpeed;
    }

    public int ParticipantUID { get; private set; } = None;
    public float StartingTime { get; private set; }
    public float WorkSpeed { get; private set; } = 1f;

    /// <summary>How long the participant helps, in seconds. Unlimited by default.</summary>
    public float ParticipationDuration { get; private set; } = float.PositiveInfinity;

    /// <summary>How many of the <see cref="IMultiWorkerJob.MaxBulk"/> places in the job the participant takes up.</summary>
    public int ParticipantBulk { get; private set; } = 1;
    public JobParticipantType ParticipantType { get; private set; }

    /// <summary>Resets everything except the type.</summary>
    public void Clear()
    {
        ParticipantUID = None;
        StartingTime = 0f;
        WorkSpeed = 1f;
        ParticipationDuration = float.PositiveInfinity;
        ParticipantBulk = 1;
        _CleanDirty();
    }

    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.JobParticipantUID.Value] = JSONNode.Text(ParticipantUID),
            [Keys.JobParticipantStartingTime.Value] = JSONNode.Text(StartingTime),
            [Keys.WorkSpeed.Value] = JSONNode.Text(WorkSpeed),
            [Keys.JobParticipationDuration.Value] = JSONNode.Text(ParticipationDuration),
            [Keys.JobParticipantBulk.Value] = JSONNode.Text(ParticipantBulk),
            [Keys.JobParticipantType.Value] = JSONNode.Text((int)ParticipantType),
        };

    /// <summary>
    /// Clear comes first, so bad input leaves a reset profile and not the former values; just
    /// ParticipantType survives, because Clear doesn't touch it.
    /// </summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        Clear();
        // Five values are required. They are checked together before the first is stored, so
        // missing input can't leave the profile half filled.
        if (
            profileJSON?[Keys.JobParticipantUID.Value] is not { } id
            || profileJSON[Keys.JobParticipantStartingTime.Value] is not { } start
            || profileJSON[Keys.WorkSpeed.Value] is not { } speed
            || profileJSON[Keys.JobParticipationDuration.Value] is not { } duration
            || profileJSON[Keys.JobParticipantType.Value] is not { } type
        )
            return false;
        ParticipantUID = id.AsInt;
        StartingTime = start.AsFloat;
        WorkSpeed = speed.AsFloat;
        ParticipationDuration = duration.AsFloat;
        // The type travels as the enum's number, so renumbering JobParticipantType would change
        // the meaning of stored data.
        ParticipantType = (JobParticipantType)type.AsInt;
        // Bulk is optional: without it the participant keeps the 1 set by Clear and takes up one
        // place.
        if (profileJSON[Keys.JobParticipantBulk.Value] is { } bulk)
            ParticipantBulk = bulk.AsInt;
        return true;
    }

    public override string ToString() => $"[Job Participant {ParticipantUID}] Added at {StartingTime} for {ParticipationDuration}";
}
