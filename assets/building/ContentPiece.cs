namespace Zorvik.Assets;

/// <summary>
/// Creates a piece of the game's content, such as a car or a circuit. The builder finds all subclasses automatically. Scene objects aren't activated
/// during a build.
/// </summary>
public abstract class ContentPiece
{
    public abstract void Build(ContentOutput content);
}
