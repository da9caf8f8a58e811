using Zorvik.Common.Player;
using Zorvik.Kivo.Rewards;
using Network;

namespace Rewards;

/// <summary>Rewards that one window tells of. Each list is paid once, however often the services have to be asked.</summary>
public sealed class Message(RewardList list, RewardDeliveryType deliveryType)
{
    // Lists with the same content aren't the same.
    private readonly HashSet<RewardList> _credited = new(ReferenceEqualityComparer.Instance), _consumed = new(ReferenceEqualityComparer.Instance);
    private readonly List<RewardList> _rewards = [list];

    public Message(RewardList list) : this(list, list.DeliveryType)
    {
    }

    /// <summary>Chooses what the window looks like.</summary>
    public RewardDeliveryType DeliveryType => deliveryType;
    public RewardList[] RewardLists => [.. _rewards];

    /// <summary>Its rewards are being handed over. What comes now belongs to another message.</summary>
    public bool IsClosed { get; private set; }

    public void AddRewardList(RewardList list) => _rewards.Add(list);

    /// <summary>Counts what hasn't been counted yet.</summary>
    public void Credit(IPlayerProfile player)
    {
        IsClosed = true;
        foreach (RewardList list in _rewards)
            if (_credited.Add(list) && !list.AlreadyConsumed) RewardsHelper.Apply(list, player, silent: true);
    }

    /// <summary>Tells the services of all lists that they haven't confirmed.</summary>
    /// <param name="callback">Hears of each list.</param>
    public void Consume(IPlayerProfile player, Action<bool, RewardList> callback)
    {
        foreach (RewardList list in _rewards.Where(list => !_consumed.Contains(list)).ToArray())
        {
            RequestHelper.Instance.PerformConsumeRewards(list, player, (success, _) =>
            {
                if (success) _consumed.Add(list);
                callback(success, list);
            });
        }
    }
}
