namespace Zorvik.Assets.Cars;

/// <summary>The makers' logos: their names in white capitals.</summary>
internal sealed class CarMakerLogos : ContentPiece
{
    private const int Width = 512;
    private const int Height = 88;
    private const float Capitals = 50f;

    public override void Build(ContentOutput content)
    {
        foreach (string name in CarMakers.Names)
        {
            Texture logo = Picture.Draw(name, Width, Height, canvas =>
                Lettering.Write(canvas, name.ToUpperInvariant(), Width * 0.5f, Height * 0.5f, Capitals, Color.White)
            );
            content.Resource(
                $"Sprites/UI/Constructors/{name}",
                new Sprite(logo, new Rect(0f, 0f, Width, Height), new Vector2(0.5f, 0.5f)) { Name = name }
            );
        }
    }
}
