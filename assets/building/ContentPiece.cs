namespace Zorvik.Assets;

/// <summary>
/// A piece of the game's content that is created by code, such as a car, a circuit, a group of screens or a table. All subclasses are found
/// automatically, and built if they aren't up to date. Scene objects that are created during a build are never activated.
/// </summary>
public abstract class ContentPiece
{
    public abstract void Build(ContentOutput content);
}
