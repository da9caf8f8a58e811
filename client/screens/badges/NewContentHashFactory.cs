/*
 * Turns badge kinds and item ids into the text keys that NewContentManager passes along with a
 * NodeSpecificType. Button kinds take their key from a fixed table, while items format a numeric
 * id or pass on a text id. A key doesn't say which kind it belongs to: car dealer 12 and
 * championship 12 both give "12", so an entry is identified only by key and type together.
 */
using System.Globalization;
using QuorProfile;
using Zorvik.Achievements;

namespace NewContent;

/// <summary>
/// Creates the identifiers under which menu buttons and items are reported as new. Buttons have fixed identifiers, and items use their own ids.
/// </summary>
public static class NewContentHashFactory
{
    /// <summary>
    /// Kinds that stand for many items, such as BuildMenuItem or Championship, have no row. The
    /// texts can't be derived from the enum names: HelpshiftHeader maps to "OptionHeader".
    /// </summary>
    public static readonly IReadOnlyDictionary<NodeSpecificType, string> HashBySpecificType = new Dictionary<NodeSpecificType, string>
    {
        [NodeSpecificType.BuildMenuWorkshopTab] = "WorkshopTab",
        [NodeSpecificType.BuildMenuCarParkTab] = "CarParkTab",
        [NodeSpecificType.BuildMenuExtensionTab] = "ExtensionTab",
        [NodeSpecificType.BuildMenuFurnitureTab] = "FurnitureTab",
        [NodeSpecificType.BuildMenuHandle] = "BuildMenuHandle",
        [NodeSpecificType.WarehouseHandle] = "WarehouseHandle",
        [NodeSpecificType.AchievementHeader] = "AchievementHeader",
        [NodeSpecificType.HelpshiftButton] = "HelpButton",
        [NodeSpecificType.HelpshiftTab] = "HelpTab",
        [NodeSpecificType.HelpshiftHeader] = "OptionHeader",
        [NodeSpecificType.CommonPShopIcon] = "PShopDaridIcon",
        [NodeSpecificType.MissionsHeader] = "MissionsHeader",
        [NodeSpecificType.LeagueIcon] = "LeagueIcon",
        [NodeSpecificType.CommonCarEventIcon] = "CarEventDaridIcon",
    };

    /// <summary>
    /// For a kind without a row, returns false and sets the hash to "" rather than null.
    /// </summary>
    public static bool CanGenerateSpecificHash(NodeSpecificType type, out string hash)
    {
        bool isFixed = HashBySpecificType.TryGetValue(type, out string? found);
        hash = found ?? "";
        return isFixed;
    }

    public static string GenerateAchievementItemHash(QuorAchievementProfile? achievementProfile) => achievementProfile?.UID ?? "";

    public static string GenerateWarehouseItemHash(QuorVehicleProfile? vehicleProfile) =>
        vehicleProfile is null ? "" : Write(vehicleProfile.UniqueID);

    public static string GenerateChampionshipHash(int championshipID) => Write(championshipID);

    public static string GeneratePShopRewardHash(int buildingID) => Write(buildingID);

    public static string GenerateCarDealerHash(int carDealerID) => Write(carDealerID);

    /// <summary>
    /// The invariant culture keeps a key identical whatever the device's language.
    /// </summary>
    private static string Write(int id) => id.ToString(CultureInfo.InvariantCulture);
}
