/*
 * Holds a race type and its optional sprite as plain data, with SegmentType.Count as the type
 * until another is assigned.
 */
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The image of one type of race.</summary>
[Storable]
public sealed class SegmentThumbnail
{
    [Authored]
    internal SegmentType _type = SegmentType.Count;

    [Authored]
    internal Sprite? _image;

    public SegmentType Type
    {
        get => _type;
        set => _type = value;
    }

    public Sprite? Image
    {
        get => _image;
        set => _image = value;
    }
}
