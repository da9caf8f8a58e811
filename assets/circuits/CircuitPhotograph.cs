using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>Aerial images of circuits for menus and loading screens.</summary>
internal static class CircuitPhotograph
{
    private const int Width = 1280, Height = 960;

    public static Texture Take(CircuitDesign design, Road road, SceneObject circuit)
    {
        Landscape country = design.Landscape;
        (float distance, float aside, float high, float towards) = design.View;
        Vector3 eye = road.At(distance).Beside(aside) + Vector3.Up * high;
        return new MeshRasterizer(Width, Height, eye, road.At(towards).Position, 46f, 3f)
            .Haze(country.Horizon, country.FogEnd * 0.8f)
            .Behind(look => Color.Lerp(country.Horizon, country.Zenith, MathF.Pow(Maths.Clamp01(look.Y * 2.2f), 0.7f)),
                _ => country.Horizon)
            .Add(circuit, Matrix4x4.Identity, gloss: 0.03f, throwsShadow: false).Finish(design.Name);
    }
}
