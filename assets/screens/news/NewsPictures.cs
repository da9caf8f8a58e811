namespace Zorvik.Assets.Screens;

/// <summary>Images for news that isn't about a circuit.</summary>
internal sealed class NewsPictures : ContentPiece
{
    public const string Cars = "news/cars";

    public override void Build(ContentOutput content)
    {
        var picture = content.From<ArcadePhotographs, Texture>(ArcadePhotographs.Cars);
        content.Bundle(Cars, new Sprite(picture, new Rect(0f, 0f, picture.Width, picture.Height), new Vector2(0.5f, 0.5f)) { Name = Cars });
    }
}
