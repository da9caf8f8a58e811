namespace Zorvik.Inputs;

/// <summary>Controls the motors of one device. Each motor only plays the vibration with the highest priority.</summary>
public class VibrationControl
{
    private const string FileExtension = "bnvib";

    /// <summary>The vibrations of each motor.</summary>
    private List<VibrationSource>[] _arrayListVibrationSource = [];

    public static string GetFileExtension() => FileExtension;

    /// <summary>Folder of this platform's vibration files, relative to the files that ship with the game.</summary>
    public static string FileFolder => $"Platforms/{DeviceHelper.GetDevicePlatform()}/Vibrations/";

    public static string ConstructFileDescPath(string fileName) =>
        Path.Combine(Device.ReadOnlyFolder, FileFolder, $"{fileName}.{GetFileExtension()}");

    /// <summary>Returns the number of motors.</summary>
    public virtual int GetNbEngine() => 0;

    public virtual void Create(InputDevice owner) =>
        _arrayListVibrationSource = [.. Enumerable.Range(0, GetNbEngine()).Select(static _ => new List<VibrationSource>())];

    public virtual void Destroy()
    {
        for (int i = 0; i < _arrayListVibrationSource.Length; i++)
            ApplyVibration(i, null);
        _arrayListVibrationSource = [];
    }

    /// <summary>Starts a vibration on a motor. Returns null if there is no effect to play or the motor doesn't exist.</summary>
    public VibrationSource? CreateVibrationSource(
        VibrationController controller,
        int engineIndex,
        VibrationData? data,
        float amplitudeFactor,
        float pitchFactor,
        bool isLoop
    )
    {
        if (data is null || (uint)engineIndex >= (uint)GetNbEngine())
        {
            Logger.LogWarning("VIBRATION", "Add a vibration with bad engine index not taken in count");
            return null;
        }
        if (engineIndex >= _arrayListVibrationSource.Length)
            return null;
        VibrationSource? source = data switch
        {
            FileVibrationData file => new FileVibrationSource(controller, engineIndex, file, amplitudeFactor, isLoop, pitchFactor),
            TimeVibrationData timed => new TimeVibrationSource(controller, engineIndex, timed, amplitudeFactor, isLoop),
            _ => null,
        };
        if (source is not null)
            _arrayListVibrationSource[engineIndex].Add(source);
        return source;
    }

    public virtual void Update(float deltaTime)
    {
        for (int i = 0; i < _arrayListVibrationSource.Length; i++)
            UpdateVibrationSource(i, deltaTime);
    }

    public IReadOnlyList<VibrationSource> GetListVibrationSource(int indexEngine) => _arrayListVibrationSource[indexEngine];

    /// <summary>Returns all vibrations that a controller has started.</summary>
    public List<VibrationSource> GetListVibrationSource(VibrationController controller) =>
        [.. _arrayListVibrationSource.SelectMany(static list => list).Where(source => ReferenceEquals(source.Controller, controller))];

    public static VibrationControlDesc? GetPrioritaryVibration(IReadOnlyList<VibrationSource> sources, out VibrationSource? best)
    {
        best = null;
        VibrationControlDesc? strongest = null;
        for (int i = 0; i < sources.Count; i++)
        {
            VibrationSource source = sources[i];
            if (source.IsPaused || !source.IsAlive() || source.Priority < best?.Priority)
                continue;
            VibrationControlDesc desc = source.GenerateDesc();
            if (
                strongest is { } other
                && source.Priority == best!.Priority
                && desc.AmplitudeLow + desc.AmplitudeHigh <= other.AmplitudeLow + other.AmplitudeHigh
            )
                continue;
            best = source;
            strongest = desc;
        }
        return strongest;
    }

    /// <summary>Sets the state of a motor. Null stops it.</summary>
    protected virtual void ApplyVibration(int indexEngine, VibrationControlDesc? desc) { }

    private void UpdateVibrationSource(int indexEngine, float deltaTime)
    {
        List<VibrationSource> sources = _arrayListVibrationSource[indexEngine];
        for (int i = 0; i < sources.Count; i++)
            if (!sources[i].IsPaused)
                sources[i].Update(deltaTime);
        ApplyVibration(indexEngine, GetPrioritaryVibration(sources, out _));
        for (int i = sources.Count - 1; i >= 0; i--)
            if (!sources[i].IsAlive())
                sources.RemoveAt(i);
    }
}

/// <summary>The left and the right motor of a gamepad.</summary>
public sealed class PadVibrationControl : VibrationControl
{
    private InputDevice _deviceOwner = InputDevice.Null;

    public override int GetNbEngine() => 2;

    public override void Create(InputDevice owner)
    {
        _deviceOwner = owner;
        base.Create(owner);
    }

    // Motors stop unless they are set in each frame.
    protected override void ApplyVibration(int indexEngine, VibrationControlDesc? desc)
    {
        if (desc is not { } vibration)
            return;
        Joysticks.SetRumble(
            _deviceOwner.Slot,
            indexEngine == 0 ? Joysticks.LeftMotor : Joysticks.RightMotor,
            MathF.Max(vibration.AmplitudeLow, vibration.AmplitudeHigh)
        );
    }
}
