namespace Zorvik.Common;

/// <summary>Writes readable descriptions of vehicles to text files. Numbers are formatted for the current culture.</summary>
public static partial class Utils
{
    /// <summary>Creates or truncates a text file. Its folder is created if one is given.</summary>
    public static StreamWriter CreateTextWriter(string fileName, string? folder)
    {
        if (string.IsNullOrEmpty(folder))
            return File.CreateText(fileName);
        Directory.CreateDirectory(folder);
        return File.CreateText(Path.Combine(folder, fileName));
    }

    public static void Write<T>(TextWriter writer, string valueName, T value) => writer.WriteLine("{0}: {1}", valueName, value);

    /// <summary>Writes a value with its name and unit. The unit must include the space, as in " Kg".</summary>
    public static void Write<T>(TextWriter writer, string valueName, T value, string valueUnitName) =>
        writer.WriteLine("{0}: {1}{2}", valueName, value, valueUnitName);

    public static void Write(TextWriter writer, string valueName, Vector3 value) =>
        writer.WriteLine("{0}: x: {1}, y: {2}, z: {3}", valueName, value.X, value.Y, value.Z);

    public static void Write(TextWriter writer, string keyName, Keyframe key)
    {
        Write(writer, $"{keyName}: Time", key.Time);
        Write(writer, $"{keyName}: Value", key.Value);
    }

    public static void Write(TextWriter writer, string curveName, AnimationCurve curve)
    {
        writer.WriteLine("----- Start {0} -----", curveName);
        for (int i = 0; i < curve.Length; i++)
            Write(writer, $"Key {i}", curve[i]);
        Write(writer, "PostWrapMode", curve.PostWrapMode);
        Write(writer, "PreWrapMode", curve.PreWrapMode);
        writer.WriteLine("------ End {0} ------", curveName);
    }
}
