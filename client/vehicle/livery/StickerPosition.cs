using Zorvik.Rendering.Sticker;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>Orientation of a sticker in the car's texture.</summary>
public enum StickerTurn
{
    Upright = 0,

    /// <summary>For the side of the car that is mirrored in the texture.</summary>
    Mirrored = 1,

    /// <summary>Turned by 90°, to be upright when seen from the front of the car.</summary>
    FromFront = 2,
}

/// <summary>
/// The rectangle of a sticker in the car's texture, in coordinates from 0 to 1. The class of the same name in `render/stickers` is for stickers that
/// are projected onto the car.
/// </summary>
public sealed class StickerPosition : StickerPart<StickerPosition>
{
    private static readonly PropertyId StickerPositionProperty = "_StickerMatrix";

    [DtdSerializeField]
    private Rect _rect;
    private StickerTurn _turn;

    public Rect Rect
    {
        get => _rect;
        set => Set(ref _rect, value);
    }

    /// <summary>Orientation of the sticker. Not part of the text format, so it must be set again after reading.</summary>
    public StickerTurn Turn
    {
        get => _turn;
        set => Set(ref _turn, value);
    }

    public override void Apply(Material material) => material.SetMatrix(StickerPositionProperty, Matrix);

    /// <summary>Converts the sticker's coordinates to those of the car's texture.</summary>
    private Matrix4x4 Matrix =>
        _turn switch
        {
            StickerTurn.Mirrored => MakeMatrix(new(-_rect.Width, 0f), new(0f, _rect.Height), new(_rect.X + _rect.Width, _rect.Y)),
            StickerTurn.FromFront => MakeMatrix(
                new(0f, -_rect.Height),
                new(-_rect.Width, 0f),
                new(_rect.X + _rect.Width, _rect.Y + _rect.Height)
            ),
            _ => MakeMatrix(new(_rect.Width, 0f), new(0f, _rect.Height), new(_rect.X, _rect.Y)),
        };

    public override StickerPosition Clone() => new() { Rect = _rect, Turn = _turn };

    public override string Serialize() =>
        StickerText.Join(
            SerializationSeparator,
            StickerText.Write(_rect.X),
            StickerText.Write(_rect.Y),
            StickerText.Write(_rect.Width),
            StickerText.Write(_rect.Height)
        );

    public override void Deserialize(string text)
    {
        string[] fields = StickerText.Split(text, SerializationSeparator, 5, GetType());
        _rect = new Rect(
            StickerText.ReadFloat(fields[1]),
            StickerText.ReadFloat(fields[2]),
            StickerText.ReadFloat(fields[3]),
            StickerText.ReadFloat(fields[4])
        );
    }

    protected override bool HasSameValues(StickerPosition other) => (_rect, _turn) == (other._rect, other._turn);

    private static Matrix4x4 MakeMatrix(Vector2 right, Vector2 up, Vector2 origin) =>
        new(new Vector4(right.X, right.Y, 0f, 0f), new Vector4(up.X, up.Y, 0f, 0f), Vector4.Zero, new Vector4(origin.X, origin.Y, 0f, 1f));
}
