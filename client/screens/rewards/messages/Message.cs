using Zorvik.Common.Player;
using Zorvik.Kivo.Rewards;
using Network;

namespace Rewards;

/// <summary>
/// Rewards that one window tells of. Each list is paid once, however often the services have to be asked. What racing games tell each other is
/// another one, in `net/realtime`.
/// </summary>
public sealed class Message
{
    // Lists with the same content aren't the same.
    private readonly HashSet<RewardList> _credited = new(ReferenceEqualityComparer.Instance), _consumed = new(ReferenceEqualityComparer.Instance);
    private readonly List<RewardList> _rewards;

    public Message(RewardList list) : this(list, list.DeliveryType)
    {
    }

    public Message(RewardList list, RewardDeliveryType deliveryType) => (_rewards, DeliveryType) = ([list], deliveryType);

    /// <summary>Lists of different types have no window in common: the message stays empty.</summary>
    public Message(RewardList[] lists)
    {
        bool areAlike = lists.Length > 0 && Array.TrueForAll(lists, list => list.DeliveryType == lists[0].DeliveryType);
        _rewards = areAlike ? [.. lists] : [];
        DeliveryType = areAlike ? lists[0].DeliveryType : RewardDeliveryType.Instant;
    }

    /// <summary>Chooses what the window looks like.</summary>
    public RewardDeliveryType DeliveryType { get; }
    public RewardList[] RewardLists => [.. _rewards];

    /// <summary>The message's rewards are being handed over. What comes now belongs to another message.</summary>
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
