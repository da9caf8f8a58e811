using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>64 flags in one word, addressed by masks. Threads may change different flags at the same time.</summary>
public class BitArray64
{
    private ulong _data;

    public ulong Data => _data;

    public void SetBit(ulong bit, bool state)
    {
        // Avoids the interlocked write, as most calls change nothing.
        ulong present = Volatile.Read(ref _data) & bit;
        bool isUnchanged = state ? present == bit : present == 0;
        if (isUnchanged)
            return;
        if (state)
            Interlocked.Or(ref _data, bit);
        else
            Interlocked.And(ref _data, ~bit);
    }

    /// <summary>Returns whether any flag of the mask is set.</summary>
    public bool GetBit(ulong bit) => (_data & bit) != 0;

    public override bool Equals(object? obj) => obj is BitArray64 other && _data == other._data;

    public override int GetHashCode() => (int)_data ^ (int)(_data >> 32);

    public void Serialize(SerializationWriter writer) => writer.Write(_data);

    public void Deserialize(SerializationReader reader) => _data = reader.ReadUInt64();
}
