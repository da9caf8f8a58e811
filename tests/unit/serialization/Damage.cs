/*
 * Damages a clone and draws each choice from the caller's Random, so the input stays intact and a
 * fixed seed repeats the same cases.
 */
namespace Zorvik.Tests.Serialization;

/// <summary>Random damage to data: a truncated end, flipped bits or inflated numbers.</summary>
internal static class Damage
{
    public static byte[] Apply(byte[] whole, Random random)
    {
        var data = (byte[])whole.Clone();
        switch (random.Next(3))
        {
            case 0:
                return data[..random.Next(data.Length)];
            case 1:
                for (int i = random.Next(1, 8); i > 0; i--)
                    data[random.Next(data.Length)] ^= (byte)(1 << random.Next(8));
                return data;
            default:
                int place = random.Next(data.Length);
                // Read as a little-endian int, FF FF FF 7F is the maximum, 2,147,483,647.
                for (int i = place; i < Math.Min(place + 4, data.Length); i++)
                    data[i] = i == place + 3 ? (byte)0x7F : (byte)0xFF;
                return data;
        }
    }
}
