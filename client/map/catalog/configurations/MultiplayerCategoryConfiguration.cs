namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A race or a championship that can be chosen in local multiplayer.</summary>
public interface MultiplayerCategoryConfiguration
{
    string ThumbnailSpriteIdentifier { get; }

    string GetName();
}
