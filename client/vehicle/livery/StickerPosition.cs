using Zorvik.Rendering.Sticker;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>How a picture lies in the car's texture.</summary>
public enum StickerTurn
{
    Upright = 0,

    /// <summary>The picture is turned for the side that the texture shows as in a mirror.</summary>
    Mirrored = 1,

    /// <summary>The picture lies on its side, for who looks at the car from the front.</summary>
    FromFront = 2,
}

/// <summary>A rectangle of the car's texture, in its coordinates from 0 to 1. One for what is projected is in `render/stickers`.</summary>
public sealed class StickerPosition : StickerPart<StickerPosition>
{
    private static readonly PropertyId StickerPositionProperty = "_StickerMatrix";

    [DtdSerializeField] private Rect _rect;
    private StickerTurn _turn;

    public Rect Rect { get => _rect; set => Set(ref _rect, value); }

    /// <summary>Handed in anew after reading.</summary>
    public StickerTurn Turn { get => _turn; set => Set(ref _turn, value); }

    public override void Apply(Material material) => material.SetMatrix(StickerPositionProperty, Matrix);

    /// <summary>Leads from the picture's coordinates to the car's.</summary>
    private Matrix4x4 Matrix => _turn switch
    {
        StickerTurn.Mirrored => MakeMatrix(new(-_rect.Width, 0f), new(0f, _rect.Height), new(_rect.X + _rect.Width, _rect.Y)),
        StickerTurn.FromFront => MakeMatrix(new(0f, -_rect.Height), new(-_rect.Width, 0f), new(_rect.X + _rect.Width, _rect.Y + _rect.Height)),
        _ => MakeMatrix(new(_rect.Width, 0f), new(0f, _rect.Height), new(_rect.X, _rect.Y)),
    };

    public override StickerPosition Clone() => new() { Rect = _rect, Turn = _turn };

    public override string Serialize() => StickerText.Join(SerializationSeparator, StickerText.Write(_rect.X), StickerText.Write(_rect.Y),
        StickerText.Write(_rect.Width), StickerText.Write(_rect.Height));

    public override void Deserialize(string text)
    {
        string[] fields = StickerText.Split(text, SerializationSeparator, 5, GetType());
        _rect = new Rect(StickerText.ReadFloat(fields[1]), StickerText.ReadFloat(fields[2]), StickerText.ReadFloat(fields[3]),
            StickerText.ReadFloat(fields[4]));
    }

    protected override bool HasSameValues(StickerPosition other) => (_rect, _turn) == (other._rect, other._turn);

    private static Matrix4x4 MakeMatrix(Vector2 right, Vector2 up, Vector2 origin) =>
        new(new Vector4(right.X, right.Y, 0f, 0f), new Vector4(up.X, up.Y, 0f, 0f), Vector4.Zero, new Vector4(origin.X, origin.Y, 0f, 1f));
}
