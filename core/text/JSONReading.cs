using System.Globalization;

namespace Zorvik.Common;

/// <summary>Reads numbers and Booleans, also from JSON strings. Missing or invalid values are read as 0, false, "" or an empty array.</summary>
public static class JSONReading
{
    extension(JSONNode? node)
    {
        public string AsText => node?.Content ?? "";
        public int AsInt => (int)ReadWholeNumber(node, int.MinValue, int.MaxValue);
        public uint AsUInt => (uint)ReadWholeNumber(node, uint.MinValue, uint.MaxValue);
        public long AsLong => ReadWholeNumber(node, long.MinValue, long.MaxValue);
        public float AsFloat =>
            float.TryParse(node?.Content, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0f;
        public double AsDouble =>
            double.TryParse(node?.Content, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) ? number : 0.0;
        public bool AsBool => bool.TryParse(node?.Content, out bool flag) && flag;
        public JSONArray AsArray => node as JSONArray ?? [];
    }

    /// <summary>Reads a whole number, or 0 if it is outside the limits. Fractions are truncated.</summary>
    private static long ReadWholeNumber(JSONNode? node, long min, long max)
    {
        string? text = node?.Content;
        if (
            !long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number)
            && decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal broken)
            && broken > long.MinValue
            && broken < long.MaxValue
        )
            number = (long)broken;
        return number >= min && number <= max ? number : 0;
    }
}
