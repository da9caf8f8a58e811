namespace Zorvik.Inputs;

/// <summary>Plays a vibration file, at its own speed or another one.</summary>
public sealed class FileVibrationSource(
    VibrationController controller,
    int indexEngine,
    FileVibrationData data,
    float amplitudeFactor,
    bool loop,
    float pitchFactor
) : VibrationSource(controller, indexEngine, data, amplitudeFactor, loop)
{
    /// <summary>The header of a file. Positions and lengths are in samples.</summary>
    public struct FileInfo
    {
        public uint metaDataSize;
        public ushort formatId;

        /// <summary>Samples per second.</summary>
        public ushort samplingRate;

        /// <summary>Total size of all samples, in bytes.</summary>
        public uint dataSize;
        public int sampleLength;
        public bool isLoop;
        public uint loopStartPosition;
        public uint loopEndPosition;
        public uint loopInterval;
    }

    private VibrationControlDesc _curDesc = VibrationControlDesc.zero;
    private float _curSample;
    private float _pitch = pitchFactor;

    public override void Update(float deltaTime)
    {
        base.Update(deltaTime);
        _curDesc = VibrationControlDesc.zero;
        if (!IsAlive())
            return;
        if (data.FileInfo is not { } file)
        {
            Logger.LogError("Vibration", $"Bad file for data{data.Name}");
            return;
        }
        _curDesc = data.RetrieveValue((int)_curSample, AmplitudeFactor);
        _curSample += _pitch * data.Pitch * file.samplingRate * deltaTime;
        if (IsLoop() && _curSample >= file.loopEndPosition)
            _curSample = file.loopStartPosition + (_curSample - file.loopStartPosition) % (file.loopEndPosition - file.loopStartPosition);
    }

    /// <summary>Returns whether the vibration is still playing. A loop only ends when it is stopped.</summary>
    public override bool IsAlive() => base.IsAlive() && (IsLoop() || HasSamplesLeft());

    public override bool IsLoop() => base.IsLoop() || data.FileInfo is { isLoop: true };

    public override void Reset()
    {
        base.Reset();
        _curSample = 0f;
    }

    public override VibrationControlDesc GenerateDesc() => _curDesc;

    public override void SetPitch(float pitch) => _pitch = pitch;

    private bool HasSamplesLeft() => data.FileInfo is { } file && _curSample < file.sampleLength && _pitch != 0f;
}
