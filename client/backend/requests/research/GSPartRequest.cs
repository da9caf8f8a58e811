using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Changes one of the player's parts for a price.</summary>
public abstract class GSPartRequest(
    KivoPlayerProfile playerProfile,
    int performancePartUID,
    string change,
    Action<bool, PerformancePart?, WalletProfile?>? callback
) : GSResearchRequest(playerProfile)
{
    protected const string MAX_LEVEL_REACHED_MESSAGE = "maxLevelReached";
    protected const string NOT_ENOUGH_PARTS_MESSAGE = "notEnoughParts";
    protected const string NOT_ENOUGH_MONEY_MESSAGE = "INSUFFICIENT_FUNDS";

    protected abstract string EventKey { get; }

    private PerformancePart? Part => RnDProfile.FindPart(Player.RndProfile.GenerateOwnedPartsList(), performancePartUID);

    protected override void SendRequest() => SendEvent(EventKey, new JSONClass { [Keys.UID.Value] = performancePartUID });

    protected override bool Read(JSONNode data)
    {
        if (Part is { } part && part.SetFromJSON(data[Keys.JsonKey.Value]?[Keys.RnD.PerformancePart.Value]))
        {
            Player.RndProfile.UpdateCards(part);
            return Read(data, "wallet profile", Player.WalletProfile.SetFromJSON);
        }
        Logger.LogError(GetType().Name, $"Failed to parse {change} part from JSON");
        return false;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, Part, Player.WalletProfile);

    protected override void OnFailure(JSONNode? response) =>
        callback.Alive?.Invoke(false, IsRejected ? Part : null, IsRejected ? Player.WalletProfile : null);
}

/// <summary>Upgrades a part.</summary>
public sealed class GSUpgradePartRequest(
    KivoPlayerProfile playerProfile,
    int performancePartUID,
    Action<bool, PerformancePart?, WalletProfile?>? callback
) : GSPartRequest(playerProfile, performancePartUID, "upgraded", callback)
{
    protected override string EventKey => Keys.RnD.UpgradePartEventKey.Value;
    protected override IReadOnlyCollection<string> RejectionKeys =>
        [NOT_ENOUGH_MONEY_MESSAGE, NOT_ENOUGH_PARTS_MESSAGE, MAX_LEVEL_REACHED_MESSAGE];
}

/// <summary>Recycles all surplus copies of a part.</summary>
public sealed class GSRecyclePartRequest(
    KivoPlayerProfile playerProfile,
    int performancePartUID,
    Action<bool, PerformancePart?, WalletProfile?>? callback
) : GSPartRequest(playerProfile, performancePartUID, "recycled", callback)
{
    protected override string EventKey => Keys.RnD.RecyclePartEventKey.Value;
    protected override IReadOnlyCollection<string> RejectionKeys => [NOT_ENOUGH_MONEY_MESSAGE, NOT_ENOUGH_PARTS_MESSAGE, Forbidden];
}
