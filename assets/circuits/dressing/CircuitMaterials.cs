using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets.Circuits;

/// <summary>Materials of circuits. Most colours come from the meshes, not from the textures.</summary>
internal sealed class CircuitMaterials
{
    public readonly Material Road = MakeGround("Road", 0.16f, 0.15f, 0f, Asphalt());
    public readonly Material Land = MakeGround("Land", 0.05f, 0f, 0.8f, Turf());
    public readonly Material Pavement = MakeGround("Pavement", 0.1f, 0.03f, 0.4f, Paving());

    /// <summary>Without a texture, whose repetition would be visible at a distance.</summary>
    public readonly Material FarLand = MakeGround("Far land", 0.05f, 0f, 0.8f);
    public readonly Material Matt = MakeGround("Matt", 0.15f, 0.04f, 0.4f);
    public readonly Material Glossy = Make("Glossy", 0.6f, 0.3f);
    public readonly Material Water = Make("Water", 0.82f, 0.3f);
    public readonly Material FallingWater = new(BuiltInShaders.Unlit) { Name = "Falling water" };
    public readonly Material Marks = Make("Tyre marks", BuiltInShaders.Glass, 0.3f, 0.05f);
    public readonly Material Fence = Make("Fence", BuiltInShaders.Glass, 0.3f, 0.1f);
    public readonly Material Shade = Make("Shade", BuiltInShaders.Glass, 0f, 0f);

    public CircuitMaterials()
    {
        Fence.MainTexture = Mesh();
        Shade.MainTexture = Smooth(Picture.Compute("Shade", 64, 64, static (x, y) =>
            {
                float away = MathF.Sqrt((x - 0.5f) * (x - 0.5f) + (y - 0.5f) * (y - 0.5f)) * 2f;
                return new Color(0.07f, 0.1f, 0.1f, 0.6f * Maths.SmoothStep(1f, 0f, away));
            }));
    }

    /// <param name="absorption">How much rain the surface absorbs.</param>
    private static Material MakeGround(string name, float gloss, float shine, float absorption, Texture? texture = null)
    {
        Material material = Make(name, gloss, shine, texture);
        material.Shader = Shader.Find(GameShaders.Ground)!;
        material.SetFloat("_Absorption", absorption);
        material.EnableKeyword(GameShaders.DryKeyword);
        return material;
    }

    private static Material Make(string name, float gloss, float shine, Texture? texture = null)
    {
        Material material = Make(name, BuiltInShaders.Surface, gloss, shine);
        if (texture is not null)
        {
            material.MainTexture = texture;
            // The textures are darker than white, so that they have room for lighter spots. The shader applies them twice.
            const float lighter = 1f / (Middle * Middle);
            material.Color = new Color(lighter, lighter, lighter);
        }
        return material;
    }

    private static Material Make(string name, Shader shader, float gloss, float shine)
    {
        var material = new Material(shader) { Name = name };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", shine);
        return material;
    }

    /// <summary>The mean brightness of the ground's textures.</summary>
    private const float Middle = 0.8f;

    /// <summary>Draws asphalt: single stones, and the joints between the lanes of the paver.</summary>
    private static Texture Asphalt() => Smooth(Picture.Compute("Asphalt", 512, 512, static (x, y) =>
            {
                float light = Middle * (1f + (Hash(x, y) - 0.5f) * 0.2f);
                float toJoint = MathF.Abs(Maths.Repeat(x, 0.5f) - 0.25f);
                light = Round(light * (1f - 0.16f * Maths.SmoothStep(1f, 0f, toJoint / 0.005f)));
                return new Color(light, light, light);
            }));

    /// <summary>Draws turf or sand: tufts with shade between them, some dry and some lush.</summary>
    private static Texture Turf() => Smooth(Picture.Compute("Turf", 512, 512, static (x, y) =>
            {
                float broad = Tiled(x, y, 5f, 11) - 0.5f;
                float tufts = Tiled(x, y, 38f, 12) - 0.5f;
                float blades = Tiled(x, y, 110f, 13) - 0.5f;
                float light = Middle * (1f + broad * 0.28f + tufts * 0.42f + blades * 0.5f);
                float dry = Round(broad * 0.4f + tufts * 0.15f);
                light = Round(light);
                return new Color(light * (1f + dry), light, light * (1f - dry * 0.6f));
            }));

    /// <summary>Draws the paving of streets.</summary>
    private static Texture Paving() => Smooth(Picture.Compute("Paving", 512, 512, static (x, y) =>
            {
                float light =
                    Middle
                    * (1f + (Tiled(x, y, 6f, 15) - 0.5f) * 0.2f + (Tiled(x, y, 60f, 16) - 0.5f) * 0.16f + (Hash(x, y) - 0.5f) * 0.12f);
                light = Round(light);
                return new Color(light, light, light);
            }));

    /// <summary>Few different values keep the textures small in the game's files.</summary>
    private static float Round(float value) => MathF.Round(value * 20f) / 20f;

    private static float Hash(float x, float y)
    {
        uint number = (uint)(x * 512f) * 73856093u ^ (uint)(y * 512f) * 19349663u;
        number = (number ^ (number >> 13)) * 1274126177u;
        return (number ^ ((number >> 16) & 0xFFFFu)) % 1024u / 1023f;
    }

    /// <summary>Blends noise with itself, offset by a full width, so that it tiles seamlessly.</summary>
    internal static float Tiled(float x, float y, float scale, int seed)
    {
        float At(float u, float v) => Noise.Cloudy(u * scale + 100f, v * scale + 100f, 4, seed);
        return Maths.Lerp(Maths.Lerp(At(x, y), At(x - 1f, y), x), Maths.Lerp(At(x, y - 1f), At(x - 1f, y - 1f), x), y);
    }

    /// <summary>Draws a wire mesh with holes.</summary>
    private static Texture Mesh() => Smooth(Picture.Compute("Wires", 64, 64, static (x, y) =>
            {
                float toWire = MathF.Min(MathF.Abs(Maths.Repeat(x + y, 0.5f) - 0.25f), MathF.Abs(Maths.Repeat(x - y + 1f, 0.5f) - 0.25f));
                return new Color(0.75f, 0.78f, 0.82f, toWire < 0.04f ? 0.75f : 0.06f);
            }));

    internal static Texture Smooth(Texture flat)
    {
        var texture = new Texture(flat.Width, flat.Height, mipMaps: true)
        {
            Name = flat.Name,
            Filter = FilterMode.Trilinear,
            Anisotropy = 8,
        };
        texture.SetPixels(flat.GetPixels32());
        return texture;
    }
}
