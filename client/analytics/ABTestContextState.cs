using System.Globalization;
using Zorvik.Network;

/// <summary>What an A/B test is about. Some of these tests have no effect in the game.</summary>
public enum ABTestContext
{
    GameDifficulty = 0,
    CarPartsPrice = 1,
    ChampionshipSoloRewardsDollar = 2,
    XPCurve = 3,
    SoftToHardCurrency = 4,
    DefaultTimePrice = 5,
    RepairTimePrice = 6,
    RepairDuration = 7,
    CarUpgradesDuration = 8,
    ShopBuildingsDuration = 9,
    FTUECarShop = 10,
    RewindPacksPrice = 11,
    RewindPacksQuantity = 12,
    MultiplayerTicketsPacks = 13,
    ChampionshipEnrollmentCost = 14,
    WheelOfFortune = 15,
    IntroductionVideo = 16,
}

/// <summary>The player's group in an A/B test, and the factor that applies to this group.</summary>
public sealed class ABTestContextState
{
    public const string DefaultGroup = "A";

    public string Group { get; private set; } = DefaultGroup;

    /// <summary>The factor for the player's group, from the services; NaN if they didn't send a number.</summary>
    public float Ratio { get; private set; } = 1f;

    public bool SetFromJSON(JSONNode json)
    {
        if (json[QuorServer.Parameters.Group.Value] is not { } group || json[QuorServer.Parameters.Value.Value] is not { } ratio)
            return false;
        bool isNumber = float.TryParse(ratio.AsText, NumberStyles.Float, CultureInfo.InvariantCulture, out float factor);
        Group = group.AsText;
        Ratio = isNumber ? factor : float.NaN;
        return true;
    }

    public override string ToString() => $"{Group} : {Ratio}";
}
