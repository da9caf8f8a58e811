using System.Runtime.CompilerServices;

namespace Zorvik.Rendering.Sticker;

/// <summary>An object with a text form.</summary>
public interface IStickerSerializable
{
    string Serialize();
    void Deserialize(string text);
}

/// <summary>The image, the blending or the position of a sticker. Each part sets values of the material that draws the sticker.</summary>
public abstract class StickerPart<T> : IStickerSerializable
    where T : StickerPart<T>
{
    protected const char SerializationSeparator = '~';

    private bool _isDirty;

    public void _SetDirty() => _isDirty = true;

    public void _CleanDirty() => _isDirty = false;

    public bool IsDirty() => _isDirty;

    public abstract void Apply(Material material);
    public abstract T Clone();

    public abstract string Serialize();

    /// <summary>Reads the part from a text. This doesn't mark it as changed.</summary>
    public abstract void Deserialize(string text);

    public sealed override bool Equals(object? obj) => obj is T other && other.GetType() == GetType() && HasSameValues(other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    protected abstract bool HasSameValues(T other);

    protected void Set<TValue>(ref TValue field, TValue value)
    {
        if (!EqualityComparer<TValue>.Default.Equals(field, value))
            _SetDirty();
        field = value;
    }
}
