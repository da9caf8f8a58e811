using Zorvik.Rendering.Sticker;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>A rectangle of the car's texture, in its coordinates from 0 to 1.</summary>
public sealed class StickerPosition : StickerPart<StickerPosition>
{
    [DtdSerializeField] private Rect _rect;

    public Rect Rect { get => _rect; set => Set(ref _rect, value); }

    public override void Apply(Material material) => material.SetMatrix("_StickerMatrix",
        Matrix4x4.Translate(new Vector3(_rect.X, _rect.Y, 0f)) * Matrix4x4.Scale(new Vector3(_rect.Width, _rect.Height, 0f)));

    public override StickerPosition Clone() => new() { Rect = _rect };

    public override string Serialize() => StickerText.Join(SerializationSeparator, StickerText.Write(_rect.X), StickerText.Write(_rect.Y),
        StickerText.Write(_rect.Width), StickerText.Write(_rect.Height));

    public override void Deserialize(string text)
    {
        string[] fields = StickerText.Split(text, SerializationSeparator, 5, GetType());
        _rect = new Rect(StickerText.ReadFloat(fields[1]), StickerText.ReadFloat(fields[2]), StickerText.ReadFloat(fields[3]),
            StickerText.ReadFloat(fields[4]));
    }

    protected override bool IsLike(StickerPosition other) => _rect == other._rect;
}
