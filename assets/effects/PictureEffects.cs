using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Assets.Effects;

/// <summary>Post-processing effects of a level. The graphics settings decide which of them are used.</summary>
internal static class PictureEffects
{
    /// <summary>Creates bloom around nearly white things only: lamps, sparks, sunlight on paint.</summary>
    /// <param name="from">The brightness from which things glow, from 0 to 1.</param>
    public static BloomPostProcess Glow(float from, float strength) => Make<BloomPostProcess>("Glow", GameShaders.Bloom, glow =>
        {
            glow._bloomThreshold = from;
            glow._bloomIntensity = strength;
            glow._bloomBlurSize = 1f;
            glow._bloomQuality = BloomPostProcess.BloomQualityLevel.High;
        });

    /// <summary>Blurs everything outside a wide ellipse around the car, depending on the car's speed.</summary>
    public static RadialBlurPostProcess Speed() => Make<RadialBlurPostProcess>("Speed", GameShaders.RadialBlur, blur =>
        {
            blur._intensity = 0f;
            blur._length = 0f;
            blur._mask = Clamped(Picture.Compute("Edges of sight", 64, 64, static (x, y) =>
                {
                    float edge = new Vector2((x - 0.5f) * 2f, (y - 0.42f) * 1.7f).Length;
                    float blurred = Maths.SmoothStep(0f, 1f, (edge - 0.42f) * 1.6f);
                    return new Color(blurred, blurred, blurred);
                }));
        });

    public static LightShaftPostProcess Shafts() => Make<LightShaftPostProcess>("Shafts of light", GameShaders.LightShaft, static shafts =>
        {
            shafts._thresold = 0.45f;
            shafts._length = 0.9f;
            shafts._exposure = 1.1f;
            shafts._numSamples = 28;
            shafts._excludeLensFlare = false;
        });

    /// <summary>Creates lens flares of a low sun: a glow around it, and a ring and small spots across the screen.</summary>
    public static LensFlarePostProcess Flares() => Make<LensFlarePostProcess>("Flares", GameShaders.LensFlares, static flares =>
        {
            const float half = 0.5f;
            Vector2 ring = default;
            Vector2 disc = new(half, 0f);
            Vector2 blades = new(0f, half);
            Vector2 halo = new(half, half);
            flares._lensFlareOccluderShader = Shader.Find(GameShaders.LensFlareOccluder);
            flares._lensFlareTexture = Clamped(Picture.Compute("Pictures of the sun", 256, 256, static (x, y) =>
                {
                    var at = new Vector2(x % half * 4f - 1f, y % half * 4f - 1f);
                    float away = at.Length;
                    float six = MathF.Max(MathF.Abs(at.X) * 0.866f + MathF.Abs(at.Y) * 0.5f, MathF.Abs(at.Y)) / 0.86f;
                    return (x >= half, y >= half) switch
                    {
                        (false, false) => new Color(1f, 0.78f, 0.55f, Maths.Clamp01(1f - MathF.Abs(away - 0.82f) * 9f) * 0.5f),
                        (true, false) => new Color(0.62f, 0.85f, 1f, Maths.Clamp01((0.95f - away) * 10f) * (0.3f + 0.7f * away * away)),
                        (false, true) => new Color(0.72f, 1f, 0.8f, Maths.Clamp01((0.95f - six) * 14f) * (0.35f + 0.65f * six * six)),
                        _ => new Color(1f, 0.9f, 0.72f, MathF.Pow(Maths.Clamp01(1f - away), 2.2f)),
                    };
                }));
            flares._lensFlareStrengh = 0.38f;
            // The player's car is opposite a low sun, so the last ones must be faint.
            flares._lensFlares =
            [
                Flare(halo, 70f, 0f, 0.5f),
                Flare(disc, 5f, 0.55f, 0.5f),
                Flare(blades, 10f, 1.25f, 0.12f),
                Flare(ring, 26f, 1.5f, 0.15f),
                Flare(blades, 17f, 1.8f, 0.08f),
            ];

            static Flare Flare(Vector2 cell, float size, float position, float brightness) =>
                new()
                {
                    _flareTextureOffset = cell,
                    _flareTextureSize = new Vector2(half, half),
                    _flareSize = size,
                    _flarePosition = position,
                    _flareBrightness = brightness,
                };
        });

    /// <summary>
    /// Smooths flickering leaves, and edges that are still jagged after multisampling. The effect is weak, so that the names above distant cars stay
    /// legible.
    /// </summary>
    public static FXAAPostProcess Smooth() => Make<FXAAPostProcess>("Smooth edges", GameShaders.FXAA, static smooth =>
        {
            smooth._quality = PostEffectsGraphicsSettings.FXAAQualitySetting.High;
            smooth._highQualityPreset = FXAAPostProcess.FXAAHighPreset.Performance;
        });

    /// <param name="distance">In metres, to the objects in focus.</param>
    public static DepthOfFieldPostProcess Focus(float distance, float aperture) =>
        Make<DepthOfFieldPostProcess>("Focus", GameShaders.DepthOfField, focus =>
        {
            focus._focusDistance = distance;
            focus._aperture = aperture;
            focus._kernelSize = DepthOfFieldPostProcess.KernelSize.Medium;
        });

    /// <summary>Increases the contrast slightly. Lit areas are tinted like the sunlight, and dark areas like the sky.</summary>
    /// <param name="richness">1 keeps colours as strong as they are.</param>
    public static ColorGradingPostProcess ColorGrading(Color sun, Color sky, float richness) =>
        Make<ColorGradingPostProcess>("Mood", GameShaders.ColorGrading, mood =>
        {
            const int steps = 16;
            const float last = steps - 1f;
            const float contrast = 0.22f;
            const float tint = 0.16f;
            Color warm = sun - Grey(sun);
            Color cool = sky - Grey(sky);
            mood._grading = Clamped(LUTGenerator.GenerateLut(steps * steps, steps, (x, y) =>
                {
                    var color = new Color(x % steps / last, y / last, x / steps / last);
                    Color grey = Grey(color);
                    Color rich = grey + (color - grey) * richness;
                    // Black and white stay the same.
                    float light = grey.R;
                    float middle = 4f * light * (1f - light);
                    rich += Color.Lerp(cool, warm, light) * (tint * middle);
                    return new Color(Deepen(rich.R), Deepen(rich.G), Deepen(rich.B));
                }));
            mood._gradingEffect = 1f;

            static float Deepen(float value) => Maths.Lerp(Maths.Clamp01(value), Maths.SmoothStep(0f, 1f, Maths.Clamp01(value)), contrast);
            static Color Grey(Color color)
            {
                float light = color.R * 0.3f + color.G * 0.59f + color.B * 0.11f;
                return new Color(light, light, light);
            }
        });

    /// <summary>Darkens the corners, which draws attention to the middle.</summary>
    public static VignettingPostProcess Vignette(float power) => Make<VignettingPostProcess>("Corners", "", corners =>
        {
            corners._vignettePower = power;
            corners._vignette = Clamped(Picture.Compute("Dark corners", 64, 64, static (x, y) =>
                {
                    float away = new Vector2((x - 0.5f) * 1.5f, (y - 0.5f) * 1.5f).Length;
                    float light = 1f - 0.55f * Maths.SmoothStep(0f, 1f, (away - 0.45f) * 1.7f);
                    return new Color(light, light, light);
                }));
        });

    public static T Make<T>(string name, string shader, Action<T>? fill = null)
        where T : PostProcessEffect, new()
    {
        var effect = new T { Name = name, _shader = Shader.Find(shader) };
        fill?.Invoke(effect);
        return effect;
    }

    private static Texture Clamped(Texture texture)
    {
        texture.Wrap = WrapMode2D.Clamp;
        return texture;
    }
}
