using System.Globalization;
using System.Text;

namespace Zorvik.Common;

/// <summary>Any number of flags, addressed by index, with a compact text form.</summary>
public sealed class ExtendedBitArray
{
    /// <summary>The number of bits used in each word. With all 32 bits, the text form could contain negative numbers.</summary>
    private const int BIT_MAX = 30;

    private const char _separator = '#';

    private readonly DirtyList<BitArray> _list = new();

    public bool GetBit(uint index)
    {
        (int word, int mask) = Find(index);
        return word < _list.Count && _list[word].GetBit(mask);
    }

    public void SetBit(uint index, bool state)
    {
        (int word, int mask) = Find(index);
        GetWord(word).SetBit(mask, state);
    }

    /// <summary>Sets all bits of one word that are set in the source.</summary>
    public void IntegrateAdditive(BitArray source, uint listIndex)
    {
        if (source.Data != 0)
            GetWord((int)listIndex).SetBit(source.Data, true);
    }

    public void Clear() => _list.Clear();

    public bool IsZero() => !_list.Exists(word => word.Data != 0);

    /// <summary>Writes each word as a number, followed by the separator.</summary>
    public string ToCompactString()
    {
        var text = new StringBuilder();
        foreach (BitArray word in _list)
            text.Append(CultureInfo.InvariantCulture, $"{word.Data}").Append(_separator);
        return text.ToString();
    }

    public void SetFromCompactString(string compactString)
    {
        _list.Clear();
        foreach (string piece in compactString.Split(_separator, StringSplitOptions.RemoveEmptyEntries))
        {
            _list.Add(new BitArray(int.Parse(piece, CultureInfo.InvariantCulture)));
        }
    }

    private static (int Word, int Mask) Find(uint index) => ((int)index / BIT_MAX, 1 << (int)index % BIT_MAX);

    private BitArray GetWord(int word)
    {
        while (_list.Count <= word)
            _list.Add(new BitArray());
        return _list[word];
    }
}
