/*
 * Compares the processor time of frames with and without post-processing at several quality
 * levels. Each MeasureFrame restarts the game loop with a window, has Build make a small scene of
 * a light, a plane and a camera, and steps it 40 times. The low level gives only a total with
 * effects on, while the others give a difference and the plain image.
 */
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Effects;
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Benchmarks.Render;

/// <summary>Measures the post-processing effects of a race on a machine without a graphics card.</summary>
public sealed class PictureEffectFigures : ILongMeasurement
{
    private const int Frames = 40;

    public IEnumerable<Figure> Measure()
    {
        // Null means that no window could be opened, so the measurement ends without any figures.
        if (MeasureFrame(GraphicsQualityMode.Low, hasEffects: true) is not { } plain)
            yield break;
        yield return new Figure($"image of 1280 x 720, {GraphicsQualityMode.Low}", plain, "ms");
        GraphicsQualityMode[] modes = [GraphicsQualityMode.Medium, GraphicsQualityMode.High, GraphicsQualityMode.VeryHigh];
        foreach (GraphicsQualityMode mode in modes)
        {
            if (MeasureFrame(mode, hasEffects: true) is not { } with || MeasureFrame(mode, hasEffects: false) is not { } without)
                yield break;
            // With 30 ms for the full image and 24 ms without effects, this reports 6 ms.
            yield return new Figure($"effects on an image of 1280 x 720, {mode}", with - without, "ms");
            yield return new Figure("the image without them", without, "ms");
        }
    }

    /// <summary>Returns the processor time of a frame in milliseconds, or null on a machine without a screen.</summary>
    private static double? MeasureFrame(GraphicsQualityMode mode, bool hasEffects)
    {
        // A restart for each measurement keeps the previous scene out of the next one.
        GameLoop.Stop();
        try
        {
            GameLoop.Start(
                new GameOptions
                {
                    HasWindow = true,
                    Width = 1280,
                    Height = 720,
                }
            );
        }
        catch (InvalidOperationException)
        {
            return null;
        }
        Build(mode, hasEffects);
        return Measuring.ProcessorMilliseconds(static () => GameLoop.Step(1.0 / 60), Frames);
    }

    private static void Build(GraphicsQualityMode mode, bool hasEffects)
    {
        QualityProfiles.AddManager(new SceneObject("Quality"), mode);
        QualityProfiles.Apply(new SceneObject("Level"));
        new Landscape { SunHeight = 20f }.MakeLight();
        var ground = new SceneObject("Ground", typeof(MeshFilter), typeof(MeshRenderer));
        ground.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Plane(900f, 900f);
        ground.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface);
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag };
        // The camera stays inactive until its effect list and switch are set.
        eye.SetActive(false);
        eye.Transform.Position = new Vector3(0f, 3f, 0f);
        eye.AddComponent<Camera>();
        var camera = eye.AddComponent<ZorvikCamera>();
        RadialBlurPostProcess speed = PictureEffects.Speed();
        speed._intensity = 0.5f;
        speed._length = 0.05f;
        camera.PostProcessEffects.Add(speed);
        // The effect is added in both cases and only this switch differs, so the rest of the scene
        // is the same in both measurements.
        camera._enabledPostEffects = hasEffects;
        eye.SetActive(true);
    }
}
