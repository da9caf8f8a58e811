using SeasonalContent;
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;
using Server = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a season or in one of its events.</summary>
public abstract class IKivoEventProfile : ISeasonalContentProfile
{
    /// <summary>Whether the player's participation has ended.</summary>
    public bool Closed { get; private set; }

    /// <summary>The tier that the player has reached; -1 for none.</summary>
    public int RewardTier { get; private set; } = -1;
    public GPEventConsumedRewards ConsumedRewards { get; private set; } = new();

    public List<RewardList> RewardLists => ConsumedRewards.RewardLists;

    /// <summary>Whether the services have sent the rewards, which may be none.</summary>
    public bool HasResults { get; private set; }

    public bool MustConsumeRewards() => ConsumedRewards is { Consumed: false, RewardLists.Count: > 0 };

    /// <summary>Reads the rewards. If the data has no entry for rewards, returns false and changes nothing.</summary>
    public bool SetRewardsFromJSON(JSONNode? json)
    {
        if (json?[Server.Rewards.Value] is not { } rewards)
            return false;
        ConsumedRewards = new GPEventConsumedRewards();
        ConsumedRewards.SetFromJSON(rewards);
        return true;
    }

    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is not IKivoEventProfile other)
            return;
        Closed = other.Closed;
        RewardTier = other.RewardTier;
        ConsumedRewards = new GPEventConsumedRewards();
        ConsumedRewards.Copy(other.ConsumedRewards);
        HasResults = other.HasResults;
    }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        base.SetFromJSON(json, ownerProfile);
        if (json is null)
        {
            LogMissing(GetType());
            return false;
        }
        if (json[Keys.Closed.Value] is { } closed)
            Closed = closed.AsBool;
        if (json[Keys.Tier.Value] is { } tier)
            RewardTier = tier.AsInt;
        HasResults |= SetRewardsFromJSON(json);
        return true;
    }

    internal static void LogMissing(Type reader) =>
        Logger.LogError(reader.Name, "An error happened while trying to retrieve player events profile JSON.");
}
