using System.Collections;
using System.Globalization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Helpers for code that runs both in the game and in the track tools.</summary>
public static class TrackTools
{
    /// <summary>An empty box. The first point that is added defines it.</summary>
    public static Bounds InvalidBounds => new(Vector3.Zero, new Vector3(float.MinValue, float.MinValue, float.MinValue));

    public static bool IsPlaying => GameLoop.IsRunning && !IsEditor;
    public static bool EditorMode => !IsPlaying;

    /// <summary>Whether the engine runs in the track editor instead of a race.</summary>
    public static bool IsEditor { get; set; }

    /// <summary>The blocks that are being edited. Empty in a running game.</summary>
    public static IReadOnlyList<Block> SelectedBlocks { get; set; } = [];

    /// <summary>The progress of a long operation in the track editor; null if there is none.</summary>
    public static string? Progress { get; private set; }

    /// <summary>Extends a box by every vertex of a mesh.</summary>
    public static void Encapsulate(ref Bounds bounds, in Matrix4x4 matrix, MeshData meshData)
    {
        for (int i = 0; i < meshData.vertexCount; i++)
            bounds.Encapsulate(matrix.MultiplyPoint3x4(meshData.vertices[i]));
    }

    /// <summary>Moves the main camera to another view at 100 metres per second, but in at least ten frames.</summary>
    public static IEnumerator LookAtRoutine(Vector3 viewPosition, Quaternion viewRotation)
    {
        const int fewestSteps = 10;
        const float secondsPerMetre = 0.01f;
        if (Camera.Main is not { } camera)
            yield break;
        Transform eye = camera.Transform;
        Vector3 position = eye.Position;
        Quaternion rotation = eye.Rotation;

        // While the game is paused, frames have no duration.
        float steps = Clock.FrameTime > 0f ? Vector3.Distance(viewPosition, position) * secondsPerMetre / Clock.FrameTime : 0f;
        int last = Math.Max(fewestSteps, (int)steps) - 1;
        for (int i = 0; i <= last; i++)
        {
            float way = i / (float)last;
            eye.SetPositionAndRotation(Vector3.Lerp(position, viewPosition, way), Quaternion.Lerp(rotation, viewRotation, way));
            yield return null;
        }
    }

    /// <summary>Returns the compiled form of a template, which includes all nested templates.</summary>
    public static SceneObject? GetCompiledObject(SceneObject? sceneObject) => TrackPlugin.Proxy.GetCompiledObject(sceneObject);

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
