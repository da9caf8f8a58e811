/// <summary>The rewards of one race.</summary>
public class RewardListRace : RewardList;
