namespace Zorvik.Assets.Screens;

/// <summary>Images for news that isn't about a circuit.</summary>
internal sealed class NewsPictures : ContentPiece
{
    public const string Island = "news/island", Cars = "news/cars";

    public override void Build(ContentOutput content)
    {
        content.Bundle(Island, Show(content.From<ArcadePhotographs, Texture>(ArcadePhotographs.Island), Island));
        content.Bundle(Cars, Show(content.From<ArcadePhotographs, Texture>(ArcadePhotographs.Cars), Cars));

        static Sprite Show(Texture picture, string name) => new(picture, new Rect(0f, 0f, picture.Width, picture.Height), new Vector2(0.5f, 0.5f)) { Name = name };
    }
}
