using SkiaSharp;
using Zorvik.Graphics;

namespace Zorvik.Assets;

/// <summary>The materials of all cars, in one bundle that the cars' own bundles depend on.</summary>
internal sealed class VehicleMaterials : ContentPiece
{
    public const string Bodywork = "bodywork";
    public const string Wheel = "Car_ow_Wheel";
    public const string Lamps = "Lamps";
    public const string Glow = "Glow of lamps";

    /// <summary>The material that shows the paint and livery of each car.</summary>
    public const string Paint = "Car_osp_Body";

    public override void Build(ContentOutput content)
    {
        BundleWriter bundle = content.Bundle("vehicles/materials");
        bundle.Add(Bodywork, Make(Bodywork, 0.6f, 0.1f));
        Material wheel = Make(Wheel, 0.35f, 0.16f);
        wheel.Shader = Shader.Find(GameShaders.CarWheel)!;
        bundle.Add(Wheel, wheel);
        bundle.Add(Lamps, new Material(Shader.Find(GameShaders.VehicleLight)!) { Name = Lamps });
        bundle.Add(Glow, new Material(Shader.Find(GameShaders.VehicleLightGlow)!) { Name = Glow });
        Material paint = Make(Paint, 0.8f, 0.32f);
        paint.Shader = Shader.Find(GameShaders.CarBody)!;
        Texture carbon = DrawCarbon();
        paint.SetTexture("_CarbonTex", carbon);
        paint.SetVector("_CarbonTex_ST", new Vector4(60f, 44f, 0f, 0f));
        bundle.Add(Paint, paint, carbon);
    }

    public static Material Make(string name, float gloss, float shine)
    {
        var material = new Material(Shader.Find(GameShaders.CarOpaque)!) { Name = name };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", shine);
        return material;
    }

    /// <summary>Draws a weave in which each thread passes over two others and under two.</summary>
    private static Texture DrawCarbon()
    {
        const int size = 64;
        const int threads = 4;
        const int thread = size / threads;
        Texture flat = Picture.Draw("Carbon", size, size, static canvas =>
        {
            for (int row = 0; row < threads; row++)
            {
                for (int column = 0; column < threads; column++)
                {
                    using SKPaint paint = Picture.Fill(
                        (row + column) % threads < threads / 2 ? Color.FromHex(0x2E323A) : Color.FromHex(0x191B20)
                    );
                    canvas.DrawRect(column * thread, row * thread, thread, thread, paint);
                }
            }
        });
        var woven = new Texture(size, size, mipMaps: true)
        {
            Name = flat.Name,
            Filter = FilterMode.Trilinear,
            Anisotropy = 4,
        };
        woven.SetPixels(flat.GetPixels32());
        return woven;
    }
}
