using Zorvik.Network;

namespace Zorvik.Tests.Duels;

public sealed class RTPacketTests
{
    private readonly RTPacket _sent = new();
    private readonly RTPacket _received = new();

    [Fact]
    public void PacketIsReadAsItWasWritten()
    {
        RTData data = new RTData().SetInt(1, -2).SetLong(2, long.MaxValue).SetFloat(3, 0.25f).SetString(4, "12;27 Đạt").SetInt(6, 0);
        byte[] bytes = _sent.Write(20, 3, DeliveryIntent.RELIABLE, [0, 5], data).ToArray();
        Assert.True(_received.TryRead(bytes));
        Assert.Equal(20, _received.OpCode);
        Assert.Equal(3, _received.Sender);
        Assert.Equal(DeliveryIntent.RELIABLE, _received.Intent);
        Assert.Equal("0;5", string.Join(";", _received.Targets.ToArray()));
        RTData read = _received.Data;
        Assert.Equal(-2, read.GetInt(1));
        Assert.Equal(long.MaxValue, read.GetLong(2));
        Assert.Equal(0.25f, read.GetFloat(3));
        Assert.Equal("12;27 Đạt", read.GetString(4));
        Assert.Equal(0, read.GetInt(6));
        Assert.Equal([12, 0], GSRTExtensions.GetIntArray(read, 4));
        Assert.Throws<InvalidDataException>(() => read.GetInt(5));
        Assert.Throws<InvalidDataException>(() => read.GetInt(4));

        Assert.True(_received.TryRead(_sent.Write(200, 0, DeliveryIntent.UNRELIABLE, [], [1, 2, 3]).ToArray()));
        Assert.Equal([1, 2, 3], _received.Payload.ToArray());
        Assert.False(read.Has(1));
    }

    /// <summary>Reading a damaged packet never throws an exception.</summary>
    [Fact]
    public void ReadingADamagedPacketNeverThrows()
    {
        byte[] whole = _sent
            .Write(20, 3, DeliveryIntent.RELIABLE, [0], new RTData().SetInt(1, 2).SetString(4, "text").SetLong(2, 9))
            .ToArray();
        for (int length = 0; length < whole.Length; length++)
            if (_received.TryRead(whole.AsMemory(0, length)))
                Assert.True(length is 15 or 21 or 31, $"{length} of {whole.Length} bytes were read");
        var chance = new Random(7);
        for (int i = 0; i < 10_000; i++)
        {
            byte[] damaged = [.. whole];
            for (int j = 0; j < 3; j++)
                damaged[chance.Next(damaged.Length)] = (byte)chance.Next(256);
            _received.TryRead(damaged);
        }
    }
}
