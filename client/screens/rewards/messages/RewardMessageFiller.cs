using Zorvik.Common;

namespace Rewards;

/// <summary>For testing: queues some rewards each time the player opens the world map.</summary>
public sealed class RewardMessageFiller : Component
{
    /// <summary>Number of purchase rewards, which don't open a window.</summary>
    [Authored]
    internal int _purchases = 1;

    [Authored]
    internal int _challenges = 3;

    // Amount of each currency, or the maximum if it's random.
    [Authored]
    internal int _resourcePoints = 500;

    [Authored]
    internal int _tickets = 5;

    [Authored]
    internal bool _isRandom = true;

    public void Fill()
    {
        if (RewardMessageManager.TryGetInstance is not { } messages)
            return;
        for (int i = 0; i < _purchases; i++)
            messages.EnqueueReward(Make(new RewardListPurchase(), RewardDeliveryType.Purchase));
        for (int i = 0; i < _challenges; i++)
            messages.EnqueueReward(Make(new RewardListChallenge(), RewardDeliveryType.Challenge));
        messages.ShowRewards();
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is Map.Map)
            Fill();
    }

    private RewardList Make(RewardList list, RewardDeliveryType type)
    {
        list.DeliveryType = type;
        list.IsLocal = true;
        list.Rewards.AddRange([
            new Reward(Consumable.ResourcePoint, GetAmount(_resourcePoints)),
            new Reward(Consumable.KivoTicket, GetAmount(_tickets)),
        ]);
        return list;
    }

    private int GetAmount(int most) => _isRandom ? SharedRandom.Range(1, most + 1) : most;
}
