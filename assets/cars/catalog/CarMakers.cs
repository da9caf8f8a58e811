using Vehicle;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Cars;

/// <summary>What the game knows of cars before it has read any data: who builds them, and what working on them is worth.</summary>
internal static class CarMakers
{
    /// <summary>Makers by the shape of their cars.</summary>
    public static readonly string[] Names = ["Ravensholt", "Mistralle", "Ferrowick"];

    /// <summary>All cars of the series are of the first class.</summary>
    public static readonly CraftingSettings Crafting = new() { Name = $"{nameof(CraftingSettings)}{Class.A}" };

    public static Catalog MakeCatalog()
    {
        var catalog = new Catalog { Name = nameof(Catalog) };
        for (int shape = 0; shape < Names.Length; shape++)
            catalog.AddConstructorDescription(new ConstructorDescription(SeriesIds.CarMakers + shape) { Name = Names[shape], IconName = Names[shape] });
        catalog.CraftingSettingsByClass.Add(Class.A, Crafting);
        return catalog;
    }
}
