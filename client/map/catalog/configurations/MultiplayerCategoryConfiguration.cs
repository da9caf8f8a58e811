namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A race or a championship that players on one machine may choose.</summary>
public interface MultiplayerCategoryConfiguration
{
    string ThumbnailSpriteIdentifier { get; }

    string GetName();
}
