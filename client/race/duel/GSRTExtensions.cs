using System.Globalization;

namespace Zorvik.Network;

/// <summary>Reads lists from a duel's messages: numbers separated by semicolons. Anything else reads as 0.</summary>
public static class GSRTExtensions
{
    public static int[] GetIntArray(RTData data, uint key) =>
        Array.ConvertAll(data.GetString(key).Split(';'), static text =>
            int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : 0
        );

    public static long[] GetLongArray(RTData data, uint key) =>
        Array.ConvertAll(data.GetString(key).Split(';'), static text =>
            long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : 0L
        );
}
