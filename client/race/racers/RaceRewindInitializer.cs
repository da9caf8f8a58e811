using Zorvik.Graphics;
using Zorvik.TrackCommon;

/// <summary>Lets cameras, animations and particles rewind together with the player's car.</summary>
public sealed class RaceRewindInitializer(IRaceMode raceMode)
{
    private readonly List<IRewinderUserData> _records = [];
    private IRaceMode? _raceMode = raceMode;

    public void InitializeRewindData()
    {
        if (_raceMode is not { MainRacer: { Actor: { HasDynamics: true } car } racer } mode)
            return;
        if (mode.Data is { } data && data.GetMultiPlayerMode() != MultiPlayerMode.SinglePlayer)
            return;
        _records.Clear();
        AddCamera(mode, racer.View);
        if (CurrentTrack.SceneObject is { } track)
        {
            Transform root = track.Transform.Root;
            if (mode.AnimationRewindUserData is null)
            {
                mode.AnimationRewindUserData = AnimationRewindUserData.Create(Find<ClipPlayer>(root));
                Add(mode.AnimationRewindUserData);
            }
            if (mode.AnimatorRewindUserData is null)
            {
                mode.AnimatorRewindUserData = AnimatorRewindUserData.Create(Find<Animator>(root));
                Add(mode.AnimatorRewindUserData);
            }
            if (
                mode.ParticleSystemRewindUserData is null
                && GraphicsQualityManager.TryGetInstance is { CurrentGraphicsQualityMode: GraphicsQualityMode.VeryHigh }
            )
            {
                mode.ParticleSystemRewindUserData =
                [
                    .. Record(root, stopAfterRewinding: false),
                    .. Record(car.Transform, stopAfterRewinding: true),
                ];
                Add(mode.ParticleSystemRewindUserData);
            }
        }
        foreach (IRewinderUserData record in _records)
            car.Dynamics.TryAddRewinderUserData(record);
    }

    public void Delete() => _raceMode = null;

    private void AddCamera(IRaceMode mode, RacerView? view)
    {
        if (mode.CameraRewindUserData is not null || view?.RacingCamera is not { } camera)
            return;
        mode.CameraRewindUserData = new CameraRewindUserData(camera.Camera, mode.CameraRewind);
        _records.Add(mode.CameraRewindUserData);
        if (camera is IRewinderUserData own)
            _records.Add(own);
    }

    private void Add(IRewinderUserData[] records) => _records.AddRange(records);

    private static ParticleSystemRewindUserData[] Record(Transform root, bool stopAfterRewinding) =>
        ParticleSystemRewindUserData.Create(Find<ParticleSystem>(root), excludeInactiveSceneObjects: false, stopAfterRewinding);

    private static T[] Find<T>(Transform root)
        where T : Component
    {
        return root.GetComponentsInChildren<T>(includeInactive: true);
    }
}
