using System.Globalization;

namespace Zorvik.TrackNetwork;

// Communication with the track editor.
public static partial class TrackTools
{
    /// <summary>The progress of a long operation; null if there is none.</summary>
    public static string? Progress { get; private set; }

    /// <param name="progress">From 0 to 1.</param>
    public static void DisplayProgressBar(string title, string info, float progress)
    {
        if (EditorMode)
            Progress = string.Create(CultureInfo.InvariantCulture, $"{title}: {info} {progress:P0}");
    }

    public static void ClearProgressBar() => Progress = null;

    /// <summary>Destroys an object. If this is undone, the track's graph recreates the object.</summary>
    public static void UndoDestroyObjectImmediate(EngineObject target) => EngineObject.DestroyNow(target);
}
