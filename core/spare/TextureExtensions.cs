/// <summary>Resizes textures to a few pixels and fills them with plain colours.</summary>
public static class TextureExtensions
{
    private const int PlainSize = 2;
    private const int FramedSize = 6;

    public static void FillWithColor(this Texture texture, Color color) => Fill(texture, PlainSize, color, color);

    /// <summary>Fills a texture with a colour, and a border one pixel wide with another.</summary>
    public static void FillWithColor(this Texture texture, Color fillColor, Color borderColor) =>
        Fill(texture, FramedSize, fillColor, borderColor);

    private static void Fill(Texture texture, int size, Color inside, Color border)
    {
        var pixels = new Color[size * size];
        for (int i = 0; i < pixels.Length; i++)
        {
            int x = i % size;
            int y = i / size;
            pixels[i] = x == 0 || y == 0 || x == size - 1 || y == size - 1 ? border : inside;
        }
        texture.Resize(size, size);
        texture.SetPixels(pixels);
        texture.Upload();
    }
}
