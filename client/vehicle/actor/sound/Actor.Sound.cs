using Zorvik.Rendering;

namespace Vehicle;

/// <summary>The car's sounds. Only the player's car has sound, and each channel plays one sound at a time.</summary>
public sealed partial class Actor : IPausable
{
    private const int DopplerFilterOrder = 5;

    private enum SoundChannel
    {
        Aero,
        Collision,
        Engine,
        GearBox,
        Skid,
        Rolling,
        SuspensionBump,
        Count,
    }

    [Authored]
    internal bool _hasBundledSound = true;

    private readonly string?[] _soundEventNames = new string?[(int)SoundChannel.Count];
    private readonly ValueLowPassFilter _dopplerEffectScaleFilter = new(DopplerFilterOrder, 1f);
    private IAsyncRef? _audioBundleRef;
    private SoundEventPlayer? _sounds;
    private SoundGroup? _audioMixerGroupCar;
    private bool _hasSoundPaused;
    private bool _hasSoundStopped;
    private bool _hasDopplerEffect;
    private Vector3 _lastCameraPosition;

    public bool HasBundledSound
    {
        get => _hasBundledSound;
        set => _hasBundledSound = value;
    }

    public SceneObject? AudioObject => _audioObject;

    /// <summary>Whether the car is silent because of a pause or a rewind.</summary>
    public bool HasSoundPaused
    {
        get => _hasSoundPaused;
        set => SetSilent(ref _hasSoundPaused, value);
    }

    /// <summary>Whether the car's sounds are stopped. True after the car's race, and for all cars except the player's.</summary>
    public bool HasSoundStopped
    {
        get => _hasSoundStopped;
        set => SetSilent(ref _hasSoundStopped, value);
    }

    public bool HasSound => _hasBundledSound && !_hasSoundPaused && !_hasSoundStopped;

    /// <summary>Pitch factor for a fixed camera beside the road.</summary>
    public float DopplerEffectScale => _dopplerEffectScaleFilter.FilteredValue;

    /// <summary>Distance of the camera behind the front of the car, along the car, in metres.</summary>
    public float CameraLocalDistance => _cameraLocalDistance;

    /// <summary>Name of the material that the car touched last.</summary>
    public string CollisionMaterialName => _collisionMaterialName;

    void IPausable.OnGamePaused() => PauseSound(true);

    void IPausable.OnGameResumed() => PauseSound(false);

    /// <summary>Stops the current sounds. The next events of the car start sounds again.</summary>
    public bool TryStopSound()
    {
        if (_audioObject is null)
            return false;
        TryStopAeroSound();
        TryStopCollisionSound();
        TryStopEngineSound();
        TryStopGearBoxSound();
        TryStopSkidSound();
        TryStopRollingSound();
        TryStopSuspensionBumpSound();
        _sounds?.StopAll();
        return true;
    }

    /// <summary>Assigns all of the car's sounds to another group.</summary>
    public bool TrySetAudioMixer(SoundGroup? mixerGroup)
    {
        if (_sounds is null)
        {
            Logger.LogWarning(nameof(Actor), "This vehicle has no audio object.", this);
            return false;
        }
        _sounds.Group = mixerGroup;
        return true;
    }

    // These return false if the same sound is playing already.
    public bool TryPlayAeroSound(string name) => TryPlay(SoundChannel.Aero, name);

    public bool TryPlayCollisionSound(string name) => TryPlay(SoundChannel.Collision, name);

    public bool TryPlayEngineSound(string name) => TryPlay(SoundChannel.Engine, name);

    public bool TryPlayGearBoxSound(string name) => TryPlay(SoundChannel.GearBox, name);

    public bool TryPlaySkidSound(string name) => TryPlay(SoundChannel.Skid, name);

    public bool TryPlayRollingSound(string name) => TryPlay(SoundChannel.Rolling, name);

    public bool TryPlaySuspensionBumpSound(string name) => TryPlay(SoundChannel.SuspensionBump, name);

    // These return false if nothing is playing.
    public bool TryStopAeroSound() => TryStop(SoundChannel.Aero);

    public bool TryStopCollisionSound() => TryStop(SoundChannel.Collision);

    public bool TryStopEngineSound() => TryStop(SoundChannel.Engine);

    public bool TryStopGearBoxSound() => TryStop(SoundChannel.GearBox);

    public bool TryStopSkidSound() => TryStop(SoundChannel.Skid);

    public bool TryStopRollingSound() => TryStop(SoundChannel.Rolling);

    public bool TryStopSuspensionBumpSound() => TryStop(SoundChannel.SuspensionBump);

    // These restart the sound even if it is playing.
    public void RestartEngineSound() => Restart(SoundChannel.Engine, EngineRunning);

    public void RestartGearBoxSound() => Restart(SoundChannel.GearBox, GearBoxShifting);

    public void RestartSuspensionBumpSound() => Restart(SoundChannel.SuspensionBump, SuspensionBump);

    /// <summary>Updates the Doppler effect. It only applies in replays, while the camera doesn't move.</summary>
    public void UpdateDopplerEffect()
    {
        _hasDopplerEffect = false;
        if (CameraManager.MainFrameCurrentCameraTransform is not { } camera || camera == null)
            return;
        Vector3 ear = camera.Position;
        bool isStill = ear == _lastCameraPosition;
        _lastCameraPosition = ear;
        _cameraLocalDistance = Vector3.Dot(Transform.Position - ear, Transform.Forward) + (Dynamics.Collider?.LocalBounds.Extents.Z ?? 0f);
        if (!_hasBundledSound || !isStill || !IsHero || !IsReadingReplay)
            return;
        _dopplerEffectScaleFilter.AddValue(
            CameraManager.Instance.ComputeDopplerEffectScale(Dynamics.Position, Dynamics.VelocityFiltered, ear, Vector3.Zero),
            Clock.FrameTime
        );
        _hasDopplerEffect = true;
    }

    protected override void OnEnable() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnDisable()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
    }

    private void LoadSounds(Description description)
    {
        if (!_hasBundledSound || description.AudioBundlePath.Length == 0)
            return;
        _audioBundleRef = new IAsyncRef(this)
        {
            FilePath = QuorGraphicsQualityHelper.ComputeQualityProfiledVehicleAudioBundlePath(description.AudioBundlePath, _actorType),
        };
        RoutineManager.Start(_audioBundleRef.LoadAsync());
    }

    internal void AddSounds(SceneObject? template)
    {
        if (_audioObject is not null || template is null)
            return;
        _audioObject = Clone(template, Transform);
        _audioObject.Name = $"AudioBundled_{SceneObject.Name}";
        _sounds = _audioObject.GetComponent<SoundEventPlayer>();
        if (_audioMixerGroupCar != null)
            TrySetAudioMixer(_audioMixerGroupCar);
    }

    private void PauseSound(bool isPaused)
    {
        // During a rewind, the rewind itself controls the sound.
        if (!VehicleManager.Instance.IsRewinding)
            HasSoundPaused = isPaused;
    }

    private void SetSilent(ref bool isSilent, bool value)
    {
        if (value)
            isSilent = _hasBundledSound;
        TryStopSound();
        if (!value)
            isSilent = false;
    }

    private bool TryPlay(SoundChannel channel, string name)
    {
        if (_sounds is null || (_soundEventNames[(int)channel] == name && _sounds.IsActive(name)))
            return false;
        TryStop(channel);
        _sounds.Play(name);
        _soundEventNames[(int)channel] = name;
        return true;
    }

    private void Restart(SoundChannel channel, string name)
    {
        TryStop(channel);
        TryPlay(channel, name);
    }

    private bool TryStop(SoundChannel channel)
    {
        if (_sounds is null || _soundEventNames[(int)channel] is not { } name || !_sounds.IsActive(name))
            return false;
        _sounds.SetPitch(name, 1f);
        _sounds.SetVolume(name, 1f);
        _sounds.Stop(name);
        _soundEventNames[(int)channel] = null;
        return true;
    }
}
