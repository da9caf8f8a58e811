namespace RaceSettings;

/// <summary>Helpers for the curves in settings, which are stored as keyframes or, in older files, as raw bytes.</summary>
internal static class StoredCurve
{
    public const int RawVersion = 1;
    public const int KeyframeVersion = 2;

    /// <summary>Returns whether curves are stored as bytes. Throws for unknown versions.</summary>
    public static bool IsRaw(int version) =>
        version switch
        {
            RawVersion => true,
            KeyframeVersion => false,
            _ => throw new NotImplementedException($"Curves of version {version} can't be read"),
        };

    public static AnimationCurve FromRaw(List<byte> bytes, int keyCount) =>
        new(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(MarshallingTools.ByteListToStructList(bytes, keyCount)));
}
