using System.Globalization;

namespace Zorvik.Common;

/// <summary>
/// Builds a text in an existing buffer. Unlike an interpolated string, this never allocates memory. Text that doesn't fit is left out.
/// </summary>
public ref struct Letters(Span<char> room)
{
    private readonly Span<char> _buffer = room;
    private int _length;

    public readonly ReadOnlySpan<char> Text => _buffer[.._length];

    public void Add(scoped ReadOnlySpan<char> text)
    {
        if (text.TryCopyTo(_buffer[_length..]))
            _length += text.Length;
    }

    public void Add(int number)
    {
        if (number.TryFormat(_buffer[_length..], out int length, provider: CultureInfo.InvariantCulture))
            _length += length;
    }

    /// <param name="culture">Null for the player's culture.</param>
    public void Add(float number, string format = "", CultureInfo? culture = null)
    {
        if (number.TryFormat(_buffer[_length..], out int length, format, culture))
            _length += length;
    }
}
