/*
 * Renders a car with its own camera into a temporary render texture, smooths the picture, encodes
 * it as PNG and stores it in the savegame under the car's unique ID. TakeSnapshot runs the whole
 * path: it prepares the scene, renders, passes the target through ApplyAntiAliasing and Read, and
 * hands the bytes to SaveSnapshot, which raises Saved on success. Once the preparation has begun,
 * the clean-up runs even when a step throws. Read borrows the global active render texture and
 * puts the previous one back.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Savegame;

/// <summary>Takes snapshots of cars in the scene. Saves snapshots of the player's cars in the savegame.</summary>
public sealed partial class VehicleSnapshotMaker : Component
{
    public const string AntialiasingShader = GameShaders.FXAA;

    private const int Samples = 4;
    private const int DepthBits = 24;
    private const int FirstPass = 0;
    private const int LastPass = 2;

    private static Listeners<Action<int>> _saved;

    /// <summary>
    /// The listener list is static and would outlive a game, so it is emptied when the game loop
    /// ends.
    /// </summary>
    static VehicleSnapshotMaker() => GameLoop.Ended += static () => _saved = default;

    /// <summary>Raised with the ID of the player's car whose snapshot was saved.</summary>
    public static event Action<int> Saved
    {
        add => _saved.Add(value);
        remove => _saved.Remove(value);
    }

    /// <summary>The camera for snapshots. Its object is only active while a snapshot is taken.</summary>
    [Authored]
    internal Camera _snapshotCamera = null!;

    [Authored]
    internal CameraSettings _cameraSettings = new();

    [Authored]
    internal VehicleRenderSettings _vehicleRenderSettings = new();

    /// <summary>Position and rotation of the camera.</summary>
    [Storable]
    public sealed class CameraSettings
    {
        /// <summary>Offset from the car's position in metres, before the camera is rotated around the car.</summary>
        [Authored]
        internal Vector3 _offsetPosition = new(0f, 1.31f, -8.8f);

        // In degrees.
        [Authored]
        internal Vector3 _offsetRotation = new(4.22f, 0f, 0f);

        [Authored]
        internal float _carYRotation = 145f;

        public Vector3 OffsetPosition => _offsetPosition;
        public Vector3 OffsetRotation => _offsetRotation;
        public float CarYRotation => _carYRotation;
    }

    [Storable]
    public sealed class VehicleRenderSettings
    {
        /// <summary>Reflection on the car's paint.</summary>
        [Authored]
        internal Texture? _reflection;

        public Texture? Reflection => _reflection;
    }

    public static Texture CreateSnapshotTexture()
    {
        // The size is truncated to whole pixels, so 512.7 gives 512. TakeSnapshot casts the same
        // way, which keeps the render target and this texture equally large.
        Vector2 size = VehicleSnapshotHelpers.GetSnapshotSize();
        return new Texture((int)size.X, (int)size.Y) { Name = "Picture of a car" };
    }

    /// <param name="snapshot">Receives the snapshot, even if it can't be saved.</param>
    /// <param name="profile">The profile for which the snapshot is saved. Null uses the car's own.</param>
    /// <returns>Whether the snapshot was saved.</returns>
    public bool TakeSnapshot(Actor? vehicleActor, Texture? snapshot, QuorVehicleProfile? profile)
    {
        // Returns before the try block, so the clean-up doesn't run for a scene that was never
        // prepared.
        if (_snapshotCamera == null || vehicleActor == null)
            return false;
        // Stays null until the allocation succeeds, which tells the finally block whether there is
        // anything to release.
        RenderTexture? target = null;
        try
        {
            InitSnapshotParameters(vehicleActor);
            Vector2 size = VehicleSnapshotHelpers.GetSnapshotSize();
            target = RenderTextureAllocator.GetTemporary((int)size.X, (int)size.Y, DepthBits, RenderTextureFormat.Rgba8, Samples);
            // A temporary texture may still hold an earlier picture, so colour and depth are
            // cleared before rendering.
            GraphicsHelper.ClearTexture(target, Color.Clear, depth: true);
            _snapshotCamera.TargetTexture = target;
            _snapshotCamera.RenderWithoutRestore();
            byte[] picture = Read(ApplyAntiAliasing(target));
            snapshot?.ReadImage(picture);
            // If the car has no profile either, SaveSnapshot gets null and returns false, though
            // the snapshot texture is already filled.
            return SaveSnapshot(picture, profile ?? vehicleActor.Profile);
        }
        finally
        {
            // The camera lets go of the target before it is released, so it doesn't keep pointing
            // at a texture that may be reused.
            _snapshotCamera.TargetTexture = null;
            if (target is not null)
                RenderTextureAllocator.ReleaseTemporary(target);
            TerminateSnasphotParameters(vehicleActor);
        }
    }

    public static RenderTexture ApplyAntiAliasing(RenderTexture picture)
    {
        // Without the shader the picture is returned unsmoothed, so a snapshot is still made.
        if (GraphicsManager.FindShader(AntialiasingShader) is not { } shader)
        {
            Logger.LogError(nameof(VehicleSnapshotMaker), $"Cannot find shader {AntialiasingShader} to apply antialiasing.");
            return picture;
        }
        RenderTexture smooth = RenderTextureAllocator.GetTemporary(picture.Width, picture.Height, 0, picture.ColorFormat);
        var material = new Material(shader);
        GraphicsHelper.Blit(picture, smooth, material, FirstPass);
        // The second blit writes back into the given texture, so the caller gets its own texture
        // returned and has no second one to release.
        GraphicsHelper.Blit(smooth, picture, material, LastPass);
        RenderTextureAllocator.ReleaseTemporary(smooth);
        EngineObject.Destroy(material);
        return picture;
    }

    public static bool SaveSnapshot(byte[]? snapshotBytes, QuorVehicleProfile? vehicleProfile)
    {
        if (snapshotBytes is not { Length: > 0 } || vehicleProfile is null)
            return false;
        int id = vehicleProfile.UniqueID;
        // Pictures are stored by ID, and this value marks a car that has none of its own.
        if (id == QuorVehicleProfile.NoUniqueID)
        {
            Logger.LogError(nameof(VehicleSnapshotMaker), "Can't save snapshots of default cars when not in editor");
            return false;
        }
        SaveResult result = Savegame.SaveCarSnapshot(snapshotBytes, id);
        if (result == SaveResult.Success)
        {
            _saved.Alive?.Invoke(id);
            return true;
        }
        Logger.LogError(
            nameof(VehicleSnapshotMaker),
            $"Can't save snapshot of vehicle {id}({vehicleProfile.ModelDescUniqueID}) of player because of save result : {result}"
        );
        return false;
    }

    private static byte[] Read(RenderTexture picture)
    {
        RenderTexture? before = RenderTexture.Active;
        Texture read = CreateSnapshotTexture();
        // ReadTarget copies from the active render texture, so the picture must be active during
        // the call.
        RenderTexture.Active = picture;
        read.ReadTarget(0, 0, read.Width, read.Height);
        RenderTexture.Active = before;
        byte[] bytes = read.EncodePng();
        DestroyNow(read);
        return bytes;
    }
}
