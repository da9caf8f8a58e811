/*
 * Holds the quality names in one shared asset; the negative constants can never be positions in
 * that list.
 */
namespace Zorvik.Graphics;

/// <summary>The names of the quality levels.</summary>
public sealed class GraphicsQualities : SingletonDataAsset<GraphicsQualities>
{
    public const int DefaultQuality = 0;
    public const int AutomaticQuality = -1;
    public const int ObsoleteQuality = -2;

    [Authored]
    internal List<string> _qualities = [];

    public List<string> Qualities => _qualities;
}
