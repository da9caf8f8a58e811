/// <summary>The rewards of one race.</summary>
public abstract class RewardListRace : RewardList;
