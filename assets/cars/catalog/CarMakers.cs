using Vehicle;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Cars;

/// <summary>Data that the game needs before any catalog is loaded: the makers, and how much crafting improves a car.</summary>
internal static class CarMakers
{
    /// <summary>Names of the makers. Each maker builds one of the cars in <see cref="VehicleModels.Cars"/>, in the same order.</summary>
    public static readonly string[] Names = ["Ravensholt", "Mistralle", "Ferrowick"];

    /// <summary>Settings of class A, which contains all of the game's cars.</summary>
    public static readonly CraftingSettings Crafting = new() { Name = $"{nameof(CraftingSettings)}{Class.A}" };

    public static Catalog MakeCatalog()
    {
        var catalog = new Catalog { Name = nameof(Catalog) };
        for (int shape = 0; shape < Names.Length; shape++)
        {
            catalog.AddConstructorDescription(
                new ConstructorDescription(SeriesIds.CarMakers + shape) { Name = Names[shape], IconName = Names[shape] }
            );
        }
        catalog.CraftingSettingsByClass.Add(Class.A, Crafting);
        return catalog;
    }
}
