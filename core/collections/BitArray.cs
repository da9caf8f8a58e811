using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>32 flags in one word, addressed by masks, so that one call can change several.</summary>
public class BitArray
{
    [DtdSerializeField]
    private int _data;

    public BitArray() { }

    public BitArray(int data) => _data = data;

    public int Data
    {
        get => _data;
        set => _data = value;
    }

    public void SetBit(int bit, bool state) => _data = state ? _data | bit : _data & ~bit;

    /// <summary>Returns whether any flag of the mask is set.</summary>
    public bool GetBit(int bit) => (_data & bit) != 0;

    public void Clear() => _data = 0;

    public static bool operator ==(BitArray? a, BitArray? b)
    {
        if (a is null || b is null)
            return a is null && b is null;
        return a._data == b._data;
    }

    public static bool operator !=(BitArray? a, BitArray? b) => !(a == b);

    public override bool Equals(object? obj) => obj is BitArray other && _data == other._data;

    public override int GetHashCode() => _data;

    public void Serialize(SerializationWriter writer) => writer.Write(_data);

    public void Deserialize(SerializationReader reader) => _data = reader.ReadInt32();
}
