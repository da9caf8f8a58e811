namespace Zorvik.Assets;

/// <summary>
/// One piece of what the game ships, made by code: a car, a circuit, a family of screens, a table. Every class of this kind is found and
/// built when it is stale. Scene objects made while it builds never wake.
/// </summary>
public abstract class ContentPiece
{
    public abstract void Build(ContentOutput content);
}
