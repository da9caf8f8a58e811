using Network;
using Zorvik.Common.Player;
using Zorvik.Kivo.Rewards;

namespace Rewards;

/// <summary>Rewards that are shown in one window. Not a network message.</summary>
public sealed class Message
{
    // Compare references, because different lists can have the same content.
    private readonly HashSet<RewardList> _credited = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<RewardList> _consumed = new(ReferenceEqualityComparer.Instance);

    private readonly List<RewardList> _rewards;

    public Message(RewardList list)
        : this(list, list.DeliveryType) { }

    public Message(RewardList list, RewardDeliveryType deliveryType) => (_rewards, DeliveryType) = ([list], deliveryType);

    /// <summary>Creates a message from several lists of the same type. If the types differ, the message stays empty.</summary>
    public Message(RewardList[] lists)
    {
        bool areAlike = lists.Length > 0 && Array.TrueForAll(lists, list => list.DeliveryType == lists[0].DeliveryType);
        _rewards = areAlike ? [.. lists] : [];
        DeliveryType = areAlike ? lists[0].DeliveryType : RewardDeliveryType.Instant;
    }

    /// <summary>Determines the window's content.</summary>
    public RewardDeliveryType DeliveryType { get; }
    public RewardList[] RewardLists => [.. _rewards];

    /// <summary>Whether the rewards have been applied. If so, new rewards must go into another message.</summary>
    public bool IsClosed { get; private set; }

    public void AddRewardList(RewardList list) => _rewards.Add(list);

    /// <summary>Applies the lists that haven't been applied yet.</summary>
    public void Credit(IPlayerProfile player)
    {
        IsClosed = true;
        foreach (RewardList list in _rewards)
            if (_credited.Add(list) && !list.AlreadyConsumed)
                RewardsHelper.Apply(list, player, silent: true);
    }

    /// <summary>Asks the services to grant each list of rewards that they haven't confirmed yet.</summary>
    /// <param name="callback">Called for each list.</param>
    public void Consume(IPlayerProfile player, Action<bool, RewardList> callback)
    {
        foreach (RewardList list in _rewards.Where(list => !_consumed.Contains(list)).ToArray())
        {
            RequestHelper.Instance.PerformConsumeRewards(list, player, (success, _) =>
            {
                if (success)
                    _consumed.Add(list);
                callback(success, list);
            });
        }
    }
}
