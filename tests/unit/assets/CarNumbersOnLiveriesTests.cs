using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;

namespace Zorvik.Tests.Assets;

public sealed class CarNumbersOnLiveriesTests : EngineTest
{
    /// <summary>The contrast that large texts need on screens.</summary>
    private const float MinContrast = 3f;

    [Fact]
    public void NumbersAreReadableOnEveryLivery()
    {
        IEnumerable<Livery> liveries = VehicleModels.Cars.Select(static car => car.Livery);
        foreach (Livery livery in liveries.Concat(SeriesTeams.All.Select(VehicleModels.LiveryOf)))
        {
            Texture sheet = LiverySheet.Paint(livery, fineness: 0.25f);
            Color[] numbers = [livery.NoseNumber, livery.SideNumber, livery.SideNumber];
            Assert.All(LiverySheet.NumberPlaces.Zip(numbers), number =>
            {
                Vector2 place = number.First.Place.Center;
                float ground = GetLuminance(sheet.GetPixel((int)(place.X * sheet.Width), (int)(place.Y * sheet.Height)));
                float text = GetLuminance(number.Second);
                float contrast = (MathF.Max(ground, text) + 0.05f) / (MathF.Min(ground, text) + 0.05f);
                Assert.True(contrast >= MinContrast, $"{livery.Team}: {contrast}");
            });
        }
    }

    private static float GetLuminance(Color color) =>
        0.2126f * MathF.Pow(color.R, 2.2f) + 0.7152f * MathF.Pow(color.G, 2.2f) + 0.0722f * MathF.Pow(color.B, 2.2f);
}
