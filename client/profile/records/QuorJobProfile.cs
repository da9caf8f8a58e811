using Jobs;
using Zorvik.Savegame;

namespace QuorProfile;

/// <summary>What is stored of a timed job.</summary>
public abstract class QuorJobProfile(JobType jobType) : ISavable
{
    public JobType JobType { get; } = jobType;

    public abstract JSONNode SaveToJSON(Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}
