using System.Globalization;

namespace Zorvik.Common;

/// <summary>
/// Puts a text together in room that is there already, for what changes often. An interpolated text would box its numbers until it has run many
/// times. What finds no room is left out.
/// </summary>
public ref struct Letters(Span<char> room)
{
    private readonly Span<char> _buffer = room;
    private int _length;

    public readonly ReadOnlySpan<char> Text => _buffer[.._length];

    public void Add(scoped ReadOnlySpan<char> text)
    {
        if (text.TryCopyTo(_buffer[_length..])) _length += text.Length;
    }

    public void Add(int number)
    {
        if (number.TryFormat(_buffer[_length..], out int length, provider: CultureInfo.InvariantCulture)) _length += length;
    }

    /// <param name="culture">Null for the player's.</param>
    public void Add(float number, string format = "", CultureInfo? culture = null)
    {
        if (number.TryFormat(_buffer[_length..], out int length, format, culture)) _length += length;
    }
}
