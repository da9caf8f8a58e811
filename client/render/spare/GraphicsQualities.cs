/*
 * Keeps the authored names of the quality levels, beside two negative constants that can't be
 * positions in that list.
 */
namespace Zorvik.Graphics;

/// <summary>What the quality levels are called.</summary>
public sealed class GraphicsQualities : SingletonDataAsset<GraphicsQualities>
{
    public const int DefaultQuality = 0, AutomaticQuality = -1, ObsoleteQuality = -2;

    [Authored] internal List<string> _qualities = [];

    public List<string> Qualities => _qualities;
}
