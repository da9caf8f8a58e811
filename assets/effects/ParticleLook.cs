/*
 * Creates the particle textures and materials once, as static fields, and lists them under a
 * common path for SharedAssets. The smoke texture is computed pixel by pixel from noise, the other
 * is drawn from vector shapes. Both are grey, so that an effect's colour can tint them.
 */
using SkiaSharp;

namespace Zorvik.Assets.Effects;

/// <summary>Textures and materials of particles, shared by all effects, which colour them.</summary>
internal sealed class ParticleLook : SharedAssets
{
    public static readonly Texture Puff = Soft(Picture.Compute("Puff", 128, 128, PuffAt));
    public static readonly Texture Blade = Soft(Picture.Draw("Blade", 64, 64, DrawBlades));

    /// <summary>
    /// Static fields are initialised from top to bottom, so the textures must stay above the
    /// materials that use them.
    /// </summary>
    public static readonly Material Cloud = Make("Cloud", BuiltInShaders.Particles, Puff, softness: 0.7f);
    public static readonly Material Confetti = Make("Scraps", BuiltInShaders.Particles, Blade, softness: 0.08f);
    public static readonly Material Glow = new(BuiltInShaders.GlowingParticles) { Name = "Glow" };

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        new EngineObject[] { Puff, Blade, Cloud, Confetti, Glow }.Select(static asset => ($"Particles/{asset.Name}", asset));

    private static Texture Soft(Texture texture)
    {
        // Stops filtering at one border from blending in pixels of the opposite border.
        texture.Wrap = WrapMode2D.Clamp;
        return texture;
    }

    private static Material Make(string name, Shader shader, Texture texture, float softness)
    {
        var material = new Material(shader) { Name = name, MainTexture = texture };
        material.SetFloat("_Roundness", 0f);
        material.SetFloat("_Softness", softness);
        return material;
    }

    /// <summary>Returns a pixel of a puff of smoke: dense in the middle, frayed at the edge, transparent at the texture's border.</summary>
    private static Color PuffAt(float x, float y)
    {
        float fromMiddle = new Vector2(x - 0.5f, y - 0.5f).Length * 2f;
        float rough = Noise.Cloudy(x * 5f, y * 5f, 5) - 0.5f;
        // The noise counts more with the distance from the middle, so the core stays dense and
        // only the edge frays. Halfway out, the value is 0.625 plus 0.55 times the noise.
        float body = Maths.SmoothStep(0f, 1f, (1f - fromMiddle) * 1.25f + rough * 1.1f * fromMiddle);
        // Noise alone could leave visible pixels at the texture's border. This factor is 1 up to
        // three quarters of the way out and falls to 0 at the border.
        float border = Maths.SmoothStep(0f, 1f, (1f - fromMiddle) * 4f);
        float shade = 0.9f + 0.2f * (Noise.Cloudy(x * 7f, y * 7f, 4, seed: 9) - 0.5f);
        return new Color(shade, shade, shade, body * border);
    }

    private static void DrawBlades(SKCanvas canvas)
    {
        // Later blades cover earlier ones, and their different greys keep them apart.
        Draw("M27 58 Q27 30 18 6 Q32 30 37 58", 0.8f);
        Draw("M26 58 Q32 30 42 6 Q39 30 38 58", 1f);
        Draw("M28 58 Q30 30 30 4 Q35 30 36 58", 0.9f);

        void Draw(string shape, float light)
        {
            using SKPath blade = SKPath.ParseSvgPathData(shape);
            using SKPaint paint = Picture.Fill(new Color(light, light, light));
            canvas.DrawPath(blade, paint);
        }
    }
}
