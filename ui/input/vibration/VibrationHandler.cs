namespace Zorvik.Inputs;

/// <summary>The vibrations that were started together, one for each motor. May be empty.</summary>
public sealed class VibrationHandler
{
    public readonly List<VibrationSource> listSource = new(2);

    public void AddVibrationSource(VibrationSource source) => listSource.Add(source);

    public VibrationData? Data() => listSource.Count > 0 ? listSource[0].Data : null;

    public void Kill()
    {
        foreach (VibrationSource source in listSource)
            source.Kill();
    }

    public void Pause()
    {
        foreach (VibrationSource source in listSource)
            source.Pause();
    }

    public void Resume()
    {
        foreach (VibrationSource source in listSource)
            source.Resume();
    }

    public void Stop(float fadeOut)
    {
        foreach (VibrationSource source in listSource)
            source.Stop(fadeOut);
    }

    public void SetPitch(float value)
    {
        foreach (VibrationSource source in listSource)
            source.SetPitch(value);
    }

    public void SetAmplitude(float amplitude)
    {
        foreach (VibrationSource source in listSource)
            source.AmplitudeFactor = amplitude;
    }

    public bool IsAlive()
    {
        foreach (VibrationSource source in listSource)
            if (source.IsAlive())
                return true;
        return false;
    }

    public bool IsPlay()
    {
        foreach (VibrationSource source in listSource)
            if (source.IsPlay())
                return true;
        return false;
    }
}
