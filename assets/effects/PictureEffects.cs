using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Assets.Effects;

/// <summary>What is laid over the pictures of a level. The player's machine may leave some of it out.</summary>
internal static class PictureEffects
{
    /// <summary>Only what is nearly white glows: lamps, sparks, the sun on paint.</summary>
    /// <param name="from">How bright, from 0 to 1.</param>
    public static BloomPostProcess Glow(float from, float strength) => Make<BloomPostProcess>("Glow", GameShaders.Bloom, glow =>
        (glow._bloomThreshold, glow._bloomIntensity, glow._bloomBlurSize, glow._bloomQuality) = (from, strength, 1f, BloomPostProcess.BloomQualityLevel.High));

    /// <summary>Sharp in a wide ellipse around the car; the car's speed drives it.</summary>
    public static RadialBlurPostProcess Speed() => Make<RadialBlurPostProcess>("Speed", GameShaders.RadialBlur, blur =>
    {
        (blur._intensity, blur._length) = (0f, 0f);
        blur._mask = Lasting(Picture.Compute("Edges of sight", 64, 64, static (x, y) =>
        {
            float edge = new Vector2((x - 0.5f) * 2f, (y - 0.42f) * 1.7f).Length, blurred = Maths.SmoothStep(0f, 1f, (edge - 0.42f) * 1.6f);
            return new Color(blurred, blurred, blurred);
        }));
    });

    public static LightShaftPostProcess Shafts() => Make<LightShaftPostProcess>("Shafts of light", GameShaders.LightShaft, static shafts =>
        (shafts._thresold, shafts._length, shafts._exposure, shafts._numSamples) = (0.45f, 0.9f, 1.1f, 28));

    /// <param name="distance">In metres, to what is sharp.</param>
    public static DepthOfFieldPostProcess Focus(float distance, float aperture) => Make<DepthOfFieldPostProcess>("Focus", GameShaders.DepthOfField, focus =>
        (focus._focusDistance, focus._aperture, focus._kernelSize) = (distance, aperture, DepthOfFieldPostProcess.KernelSize.Medium));

    /// <summary>Dark corners lead the eye to the middle.</summary>
    public static VignettingPostProcess Corners(float power) => Make<VignettingPostProcess>("Corners", "", corners =>
    {
        corners._vignettePower = power;
        corners._vignette = Lasting(Picture.Compute("Dark corners", 64, 64, static (x, y) =>
        {
            float away = new Vector2((x - 0.5f) * 1.5f, (y - 0.5f) * 1.5f).Length, light = 1f - 0.55f * Maths.SmoothStep(0f, 1f, (away - 0.45f) * 1.7f);
            return new Color(light, light, light);
        }));
    });

    public static T Make<T>(string name, string shader, Action<T>? fill = null) where T : PostProcessEffect, new()
    {
        var effect = new T { Name = name, _shader = Shader.Find(shader) };
        fill?.Invoke(effect);
        return effect;
    }

    private static Texture Lasting(Texture texture)
    {
        texture.Wrap = WrapMode2D.Clamp;
        return texture;
    }
}
