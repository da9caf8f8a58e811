/// <summary>Rewards that are handed over together.</summary>
public abstract class RewardList;
