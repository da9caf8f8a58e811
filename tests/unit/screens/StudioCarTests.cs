/*
 * Checks StudioCarPickUI.Filter with four made-up cars, comparing the names it returns, in list
 * order, with the expected ones.
 */
using Vehicle;

namespace Zorvik.Tests.Screens;

/// <summary>The search in the studio's list of cars.</summary>
public sealed class StudioCarTests : GameTest
{
    /// <summary>
    /// Words that name a class are alternatives: "a1 b1" finds both cars. Other words must occur in
    /// the name or the maker, in any case, and narrow the result: "b1 o" leaves Bolt, "fast d"
    /// finds Dart by its maker, and "a dart" finds nothing because Dart is in class D. A blank
    /// search keeps the whole list.
    /// </summary>
    [Theory]
    [InlineData("", "Arrow Bolt Comet Dart")]
    [InlineData("  ", "Arrow Bolt Comet Dart")]
    [InlineData("b1 o", "Bolt")]
    [InlineData("a c", "Arrow Comet")]
    [InlineData("aRR", "Arrow")]
    [InlineData("a1 b1", "Arrow Bolt")]
    [InlineData("fast d", "Dart")]
    [InlineData("a dart", "")]
    public void StudioCarListIsFilteredByClassAndWords(string search, string found)
    {
        ModelDescription[] cars =
        [
            Make("Arrow", SubClass.A1),
            Make("Bolt", SubClass.B1),
            Make("Comet", SubClass.C2),
            Make("Dart", SubClass.D1, "Fast"),
        ];
        Assert.Equal(found, string.Join(' ', StudioCarPickUI.Filter(cars, search).Select(static car => car.Name)));
    }

    /// <summary>
    /// Without a maker the car has no ConstructorDescription at all, so the filter has to cope with
    /// null there.
    /// </summary>
    private static ModelDescription Make(string name, SubClass subClass, string? maker = null) =>
        new(1)
        {
            _name = name,
            ConstructorDescription = maker is null ? null : new ConstructorDescription(1) { _name = maker },
            VehicleDescription = new Description(1) { GameplayDescription = new GameplayDescription(1) { _subClass = subClass } },
        };
}
