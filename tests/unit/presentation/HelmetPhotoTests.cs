/*
 * Checks that TGA paint textures are decoded pixel by pixel and that a camera turns each of them
 * into an icon file. Both tests share one tiny image: the first writes it to disk under several
 * names, the second decodes it in memory and changes its header. The icon test looks only at the
 * files that are left after a few frames.
 */
namespace Zorvik.Tests.Presentation;

public sealed class HelmetPhotoTests : GameTest
{
    // Two by two pixels: red, green, blue and white from the bottom left.
    private static readonly byte[] _plain =
    [
        0,
        0,
        2,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
        0,
        2,
        0,
        2,
        0,
        24,
        0,
        0,
        0,
        255,
        0,
        255,
        0,
        255,
        0,
        0,
        255,
        255,
        255,
    ];

    [Fact]
    public void EachPaintTextureCreatesAHelmetIcon()
    {
        string content = Path.Combine(DataFolder, "content");
        string paints = Directory.CreateDirectory(Path.Combine(content, "paints")).FullName;
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = content });
        StaticConstructorAttribute.Initialize();
        // The four files have the same bytes, but "note.png" yields no icon because of its name,
        // so three icons are expected.
        foreach (string name in new[] { "c.tga", "a.tga", "note.png", "b.tga" })
            File.WriteAllBytes(Path.Combine(paints, name), _plain);
        var helmet = new SceneObject("Helmet").AddComponent<MeshRenderer>();
        helmet.SharedMaterial = new Material(BuiltInShaders.Surface);
        var shooter = new SceneObject("Eye", typeof(Camera)).AddComponent<CameraSnapShooter>();
        shooter.helmet = helmet;
        shooter._folderTexturePath = "paints";
        shooter._folderIconPath = "icons";
        StepFrames(6);
        Assert.Equal(
            ["icon_HelmetCusto0.png", "icon_HelmetCusto1.png", "icon_HelmetCusto2.png"],
            Directory.GetFiles(Path.Combine(content, "icons")).Select(Path.GetFileName).Order()
        );
    }

    [Fact]
    public void TgaImagesAreReadCompressedAndFromTheTop()
    {
        Color32 red = new(255, 0, 0, 255);
        Color32 green = new(0, 255, 0, 255);
        Color32 blue = new(0, 0, 255, 255);
        Color32 white = new(255, 255, 255, 255);
        Assert.Equal([red, green, blue, white], TgaImage.Read(_plain, "plain").GetPixels32());
        byte[] fromTop = [.. _plain];
        // Bit 5 of byte 17 marks the first stored row as the top one. Pixels are returned from the
        // bottom, so the two rows change places.
        fromTop[17] = 0x20;
        Assert.Equal([blue, white, red, green], TgaImage.Read(fromTop, "from the top").GetPixels32());

        // Three red pixels, then one of half transparent blue.
        byte[] packed = [0, 0, 10, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2, 0, 2, 0, 32, 0, 130, 0, 0, 255, 255, 0, 255, 0, 0, 128];
        // 130 is 128 + 2, a run of 2 + 1 = 3 pixels. The later 0 announces a single literal pixel.
        // Colours are stored as blue, green, red, alpha.
        Assert.Equal([red, red, red, new Color32(0, 0, 255, 128)], TgaImage.Read(packed, "packed").GetPixels32());
        // The first 24 bytes end just after the head of the second packet, so its colour is
        // absent.
        Assert.Throws<InvalidDataException>(() => TgaImage.Read(packed.AsSpan(0, 24), "cut off"));
        Assert.Throws<InvalidDataException>(() => TgaImage.Read("no picture at all, just a text"u8, "text"));
    }
}
