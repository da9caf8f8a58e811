/*
 * Clones the sky model, prepares the copy as a background and keeps it large enough to surround
 * the track. Create can clear old domes first, then CreateDome builds one only if this object
 * holds none, and ScaleToFitTrack gives it its size. As the size depends on the finished track,
 * that method may subscribe itself to PostDeformEvent and run again later. SetTransform applies
 * the scale kept in _scale with the rotation of the current settings. Destroy ends the
 * subscription and the dome, so it must be called before an instance is dropped.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Rendering;

/// <summary>Shows a level's sky as a dome behind everything else, scaled to the track.</summary>
public class Skydome
{
    public const float TrackSizeCoefficient = 5f;
    public const float DefaultScale = 100f;
    public const string SkyboxLayerName = "Skybox";

    private const int DrawnFirst = 1000;

    private SceneObject? _dome;
    /// <summary>
    /// The last fitted scale, kept so that SetTransform can apply a new rotation without measuring
    /// the track again.
    /// </summary>
    private float _scale = DefaultScale;

    public static int SkyboxLayer { get; } = Layers.Find(SkyboxLayerName);
    /// <summary>
    /// Must stay below SkyboxLayer, because static initialisers run from top to bottom. Layer 8,
    /// for example, gives the mask 256.
    /// </summary>
    public static int SkyboxCullingMask { get; } = 1 << SkyboxLayer;

    public SceneObject? Dome => _dome.Alive;

    private static RenderSettings? Settings => IRenderSettings.CurrentRenderSettings as RenderSettings;

    /// <param name="rotation">In degrees about each axis.</param>
    public static SceneObject? CreateDomeSceneObject(Transform parent, SceneObject? model, Vector3 rotation)
    {
        if (model == null)
        {
            Logger.LogWarning("", "You need to set a skydome model for the dome in your RenderSettings.");
            return null;
        }
        SceneObject dome = EngineObject.Clone(model);
        if (dome.GetComponent<Collider>() is { } collider)
            EngineObject.DestroyNow(collider);
        SetDomeTransform(dome, Vector3.Zero, rotation, DefaultScale);
        dome.Name = "Skydome";
        SetBackgroundRenderQueueToChildren(dome);
        SetDontSaveFlagToChildren(dome);
        // The dome gets its scale and rotation before it has a parent and keeps its place in the
        // world here, so the parent's own transform doesn't distort it.
        dome.Transform.SetParent(parent, keepWorldPlace: true);
        foreach (Transform part in dome.GetComponentsInChildren<Transform>(includeInactive: true))
            part.SceneObject.Layer = SkyboxLayer;
        dome.AddComponent<SkydomeCameraFollower>();
        return dome;
    }

    /// <summary>Sets the rotation and the scale of a dome. The position is ignored, because domes follow the cameras.</summary>
    public static void SetDomeTransform(SceneObject dome, Vector3 position, Vector3 rotation, float scale)
    {
        dome.Transform.SetPositionAndRotation(Vector3.Zero, Quaternion.Euler(rotation));
        dome.Transform.LocalScale = Vector3.One * scale;
    }

    /// <summary>Makes an object and its children the background, which is drawn first.</summary>
    public static void SetBackgroundRenderQueueToChildren(SceneObject sceneObject)
    {
        foreach (Renderer renderer in sceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // The queue is set on shared materials, so other objects that use them are drawn at it
            // too. Empty material slots are skipped.
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null)
                    material.Queue = DrawnFirst;
        }
    }

    public static void SetDontSaveFlagToChildren(SceneObject sceneObject)
    {
        foreach (Transform part in sceneObject.GetComponentsInChildren<Transform>(includeInactive: true))
        {
            part.SceneObject.HideFlags |= HideFlags.DontSave;
            part.SceneObject.Tag = DontSave.TagName;
        }
    }

    /// <param name="destroyChildren">Whether existing domes of the parent are removed.</param>
    public SceneObject? Create(Transform parent, SceneObject? model, Vector3 rotation, bool destroyChildren)
    {
        if (destroyChildren)
        {
            // The domes are collected first, because destroying a child while the parent is being
            // enumerated would change the sequence.
            var old = new List<SceneObject>();
            foreach (Transform child in parent)
                if (string.Equals(child.Name, "skydome", StringComparison.OrdinalIgnoreCase))
                    old.Add(child.SceneObject);
            foreach (SceneObject dome in old)
                EngineObject.DestroyNow(dome);
        }
        return CreateDome(parent, model, rotation);
    }

    public virtual SceneObject? CreateDome(Transform parent, SceneObject? model, Vector3 rotation)
    {
        // While a dome exists, it is returned as it is, and the model and rotation passed here are
        // ignored.
        if (Dome is null && Settings is not null)
        {
            _dome = CreateDomeSceneObject(parent, model, rotation);
            ScaleToFitTrack();
        }
        return Dome;
    }

    /// <summary>Scales the sky to the track, immediately or as soon as the track is built.</summary>
    public void ScaleToFitTrack()
    {
        if (!CurrentTrack.HasInstance)
            return;
        if (!CurrentTrack.Deformed)
        {
            CurrentTrack.PostDeformEvent += ScaleToFitTrack;
            return;
        }
        if (Dome is not { } dome)
        {
            LogError("Dome is null!");
            return;
        }
        float size = ComputeBounds().Size.Length;
        MeshFilter? filter = dome.GetComponentInChildren<MeshFilter>();
        if (filter == null || filter.SharedMesh == null)
        {
            LogError($"{dome.Name}'s {(filter == null ? " Mesh Filter is null! " : " SharedMesh is null!")}");
            return;
        }
        Vector3 mesh = filter.SharedMesh.Bounds.Size;
        float largest = MathF.Max(mesh.X, MathF.Max(mesh.Y, mesh.Z));
        // The largest side of the mesh becomes five times the diagonal of the track. A diagonal of
        // 2000 and a mesh 2 wide give 2000 * 5 / 2 = 5000. A flat size of 0 is replaced by 1 to
        // avoid dividing by zero.
        _scale = size * TrackSizeCoefficient / (largest > 0f ? largest : 1f);
        SetTransform();
    }

    public Bounds ComputeBounds()
    {
        if (CurrentTrack.Deformed)
            return CurrentTrack.ComputeBounds();
        Log.Error("[Track] Cannot compute bounds of non deformed track.");
        return default;
    }

    public virtual void SetTransform()
    {
        if (Dome is { } dome && Settings is { } settings)
            SetDomeTransform(dome, Vector3.Zero, settings.SkydomeRotation, _scale);
    }

    public void Destroy()
    {
        // Comes first, so that a later track event can't reach an instance without a dome.
        // Removing a handler that was not added does nothing.
        CurrentTrack.PostDeformEvent -= ScaleToFitTrack;
        if (Dome is { } dome)
            EngineObject.DestroyNow(dome);
        _dome = null;
    }

    private static void LogError(string message) => Logger.LogError(nameof(Skydome), message);
}
