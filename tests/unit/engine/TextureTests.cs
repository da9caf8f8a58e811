namespace Zorvik.Tests.Engine;

public class TextureTests : EngineTest
{
    [Fact]
    public void PngKeepsTheOrderOfPixelRows()
    {
        var texture = new Texture(2, 3) { Name = "flag" };
        texture.SetPixels([Color.Red, Color.Green, Color.Blue, Color.White, new Color(1f, 1f, 1f, 0f), Color.Black]);
        Assert.Equal(Color.Red, texture.GetPixel(0, 0));
        Texture read = Texture.FromImage(texture.EncodePng(), "flag");
        Assert.Equal((2, 3), (read.Width, read.Height));
        Assert.Equal(texture.GetPixels32(), read.GetPixels32());
    }

    [Fact]
    public void DamagedImageBecomesAMagentaTexture()
    {
        Texture texture = Texture.FromImage([1, 2, 3], "Flags/fr");
        ExpectError("The image Flags/fr can't be read");
        Assert.Equal(Color.Magenta, texture.GetPixel(0, 0));
    }

    [Fact]
    public void TemporaryTexturesAreReusedIfSizeAndDepthMatch()
    {
        RenderTexture first = RenderTexture.GetTemporary(64, 64, 24);
        RenderTexture.ReleaseTemporary(first);
        RenderTexture.ReleaseTemporary(first);
        Assert.NotSame(first, RenderTexture.GetTemporary(64, 64));
        Assert.Same(first, RenderTexture.GetTemporary(64, 64, 24));
        Assert.NotSame(first, RenderTexture.GetTemporary(64, 64, 24));

        RenderTexture.ReleaseTemporary(first);
        StepFrames(20);
        Assert.True(first == null);
    }
}
