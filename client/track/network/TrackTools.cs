using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// What track code asks about the tools around it. Content is made while the game isn't running; then blocks also lay their roads.
/// </summary>
public static partial class TrackTools
{
    /// <summary>Holds nothing: the first point put in makes the box.</summary>
    public static Bounds InvalidBounds => new(Vector3.Zero, new Vector3(float.MinValue, float.MinValue, float.MinValue));

    public static bool IsPlaying => GameLoop.IsRunning && !IsEditor;
    public static bool EditorMode => !IsPlaying;

    /// <summary>The engine runs, but tracks are made in it, not raced on.</summary>
    public static bool IsEditor { get; set; }

    /// <summary>The blocks that are being worked on; a running game has none here.</summary>
    public static IReadOnlyList<Block> SelectedBlocks { get; set; } = [];

    /// <summary>Grows a box by every vertex of a mesh.</summary>
    public static void Encapsulate(ref Bounds bounds, in Matrix4x4 matrix, MeshData meshData)
    {
        for (int i = 0; i < meshData.vertexCount; i++) bounds.Encapsulate(matrix.MultiplyPoint3x4(meshData.vertices[i]));
    }

    /// <summary>Flies the main camera to another view, at a hundred metres a second.</summary>
    public static IEnumerator LookAtRoutine(Vector3 viewPosition, Quaternion viewRotation)
    {
        const int fewestSteps = 10;
        const float secondsPerMetre = 0.01f;
        if (Camera.Main is not { } camera) yield break;
        Transform eye = camera.Transform;
        (Vector3 position, Quaternion rotation) = (eye.Position, eye.Rotation);

        // While the game stands still a frame takes no time.
        float steps = Clock.FrameTime > 0f ? Vector3.Distance(viewPosition, position) * secondsPerMetre / Clock.FrameTime : 0f;
        int last = Math.Max(fewestSteps, (int)steps) - 1;
        for (int i = 0; i <= last; i++)
        {
            float way = i / (float)last;
            eye.SetPositionAndRotation(Vector3.Lerp(position, viewPosition, way), Quaternion.Lerp(rotation, viewRotation, way));
            yield return null;
        }
    }

    /// <summary>A template with all the templates that it is made of.</summary>
    public static SceneObject? GetCompiledObject(SceneObject? sceneObject) => TrackPlugin.Proxy.GetCompiledObject(sceneObject);
}
