/*
 * Decides whether a mission may be given: Evaluate reads the player's level or the missions
 * manager anew on each call.
 */
using Zorvik.Common.Player;
using Zorvik.Serialization;

namespace Zorvik.Missions.Conditions;

/// <summary>A condition for giving a mission to the player. Not related to the conditions in `RateUsSettings`.</summary>
public abstract class ICondition
{
    protected static IMissionsManager Mgr => IMissionsManager.Instance;

    public abstract bool Evaluate();
}

public sealed class MinimumLevel : ICondition
{
    [DtdSerializeField]
    internal int _level;

    public override bool Evaluate() => QuorPlayerHelper.GetCurrentLevel() >= _level;
}

public class MissionIsFinished : ICondition
{
    [DtdSerializeField]
    internal int _missionUID;

    /// <summary>
    /// Without a BaseProgression the comparison with true yields false, so the mission counts as
    /// unfinished.
    /// </summary>
    public override bool Evaluate() => Mgr.BaseProgression?.IsMissionFinished(_missionUID) == true;
}

public sealed class MissionIsNotActive : MissionIsFinished
{
    /// <summary>
    /// Replaces the inherited test and shares only the id, so finished missions pass too once they
    /// have left CurrentMissions.
    /// </summary>
    public override bool Evaluate() => !Mgr.CurrentMissions.Exists(mission => mission?.UniqueID == _missionUID);
}
