using Zorvik.Assets.Circuits;
using Zorvik.Kivo.Circuits;

namespace Zorvik.Assets;

/// <summary>Aerial images of circuits for menus and loading screens.</summary>
internal static class CircuitPhotograph
{
    private const int Width = 1280;
    private const int Height = 960;

    public static Texture Take(CircuitDesign design, Road road, SceneObject circuit)
    {
        Landscape country = design.Landscape;
        (float distance, float aside, float high, float towards) = design.View;
        Vector3 eye = road.At(distance).Beside(aside) + Vector3.Up * high;
        Vector3 target = road.At(towards).Position;
        // The sun is behind the camera, so that the visible sides of houses and trees are lit.
        Vector3 sun = TurnTo(target) * new Vector3(-0.4f, 0.7f, -0.6f).Normalized;
        MeshRasterizer picture = new MeshRasterizer(Width, Height, eye, target, 46f, 3f) { Sun = sun }
            .Haze(Color.Lerp(country.Horizon, country.LightFromAbove, 0.5f), country.FogEnd * 0.8f)
            .Behind(
                look => Color.Lerp(country.Horizon, country.Zenith, MathF.Pow(Maths.Clamp01(look.Y * 2.2f), 0.7f)),
                _ => country.Horizon
            )
            .Add(circuit, Matrix4x4.Identity, gloss: 0.03f, throwsShadow: false);
        // The woods on the hills are flat images that face the camera.
        KivoTrack track = circuit.GetComponent<KivoTrackComponent>()!.Instance!;
        foreach (KivoBillboard tree in track.KivoBlocks.SelectMany(static block => block.Billboards))
        {
            Quaternion turn = TurnTo(tree.LocalToWorld.Position);
            picture.Add(tree.Container!.SceneObject, tree.LocalToWorld * Matrix4x4.Rotate(turn), gloss: 0f, throwsShadow: false);
        }
        return picture.Finish(design.Name);

        Quaternion TurnTo(Vector3 place) => Quaternion.LookRotation((place - eye) with { Y = 0f });
    }
}
