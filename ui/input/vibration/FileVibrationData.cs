using System.Buffers.Binary;

namespace Zorvik.Inputs;

/// <summary>A vibration from a file. Each sample has one byte for the strength of the low frequency and one for the high frequency.</summary>
public sealed class FileVibrationData : VibrationData
{
    /// <summary>Id of the format with two strengths per sample. Other formats aren't supported.</summary>
    private const ushort Strengths = 1;
    private const int BytesInSample = 2;
    private const int MetaDataSize = 20;
    private const int HeaderSize = sizeof(uint) + MetaDataSize + sizeof(uint);

    /// <summary>File name without folder and extension.</summary>
    [Authored]
    internal string _fileName = "";

    [Authored]
    internal float _amplitudeFactor = 1f;

    /// <summary>Playback speed relative to the recorded one.</summary>
    [Authored]
    internal float _pitch = 1f;

    private FileVibrationSource.FileInfo? _fileInfo;
    private byte[] _fileContent = [];

    public string FileName => _fileName;
    public float AmplitudeFactor => _amplitudeFactor;
    public float Pitch => _pitch;

    /// <summary>The header of the file. Null until a valid file has been read.</summary>
    public FileVibrationSource.FileInfo? FileInfo => _fileInfo;
    public byte[] FileContent => _fileContent;

    /// <summary>Returns a file that <see cref="ReadFile"/> can read.</summary>
    /// <param name="isLoop">Whether the whole file is repeated.</param>
    /// <param name="samples">Strengths of the low and the high frequency, from 0 to 1.</param>
    public static byte[] WriteFile(ushort samplingRate, bool isLoop, params ReadOnlySpan<(float Low, float High)> samples)
    {
        var file = new byte[HeaderSize + samples.Length * BytesInSample];
        Span<byte> rest = file;
        Write(ref rest, MetaDataSize);
        BinaryPrimitives.WriteUInt16LittleEndian(rest, Strengths);
        BinaryPrimitives.WriteUInt16LittleEndian(rest[2..], samplingRate);
        rest = rest[4..];
        Write(ref rest, isLoop ? 1u : 0u);
        Write(ref rest, 0u);
        Write(ref rest, (uint)samples.Length);
        Write(ref rest, 0u);
        Write(ref rest, (uint)(samples.Length * BytesInSample));
        for (int i = 0; i < samples.Length; i++)
        {
            rest[i * BytesInSample] = ToByte(samples[i].Low);
            rest[i * BytesInSample + 1] = ToByte(samples[i].High);
        }
        return file;

        static byte ToByte(float strength) => (byte)MathF.Round(Maths.Clamp01(strength) * byte.MaxValue);

        static void Write(ref Span<byte> rest, uint value)
        {
            BinaryPrimitives.WriteUInt32LittleEndian(rest, value);
            rest = rest[sizeof(uint)..];
        }
    }

    /// <summary>Reads the file, unless a valid file has been read already.</summary>
    public override void Load()
    {
        if (_fileInfo is null && _fileName.Length > 0)
            ReadFile();
    }

    public void ReadFile()
    {
        string path = VibrationControl.ConstructFileDescPath(_fileName);
        if (File.Exists(path))
            ReadFile(File.ReadAllBytes(path));
        else
            Logger.LogError("Vibration", $"There is no file {path}");
    }

    /// <summary>Reads a vibration file. If it is damaged, nothing is played.</summary>
    internal void ReadFile(ReadOnlySpan<byte> file)
    {
        _fileInfo = null;
        _fileContent = [];
        if (file.Length < HeaderSize)
            return;
        uint metaDataSize = BinaryPrimitives.ReadUInt32LittleEndian(file);
        ReadOnlySpan<byte> meta = file[sizeof(uint)..];
        var info = new FileVibrationSource.FileInfo
        {
            metaDataSize = metaDataSize,
            formatId = BinaryPrimitives.ReadUInt16LittleEndian(meta),
            samplingRate = BinaryPrimitives.ReadUInt16LittleEndian(meta[2..]),
            isLoop = BinaryPrimitives.ReadUInt32LittleEndian(meta[4..]) != 0,
            loopStartPosition = BinaryPrimitives.ReadUInt32LittleEndian(meta[8..]),
            loopEndPosition = BinaryPrimitives.ReadUInt32LittleEndian(meta[12..]),
            loopInterval = BinaryPrimitives.ReadUInt32LittleEndian(meta[16..]),
            dataSize = BinaryPrimitives.ReadUInt32LittleEndian(meta[MetaDataSize..]),
            sampleLength = (file.Length - HeaderSize) / BytesInSample,
        };
        if (
            metaDataSize != MetaDataSize
            || info.formatId != Strengths
            || info.samplingRate == 0
            || info.dataSize != file.Length - HeaderSize
            || info.sampleLength == 0
            || info.loopEndPosition > info.sampleLength
            || info.loopStartPosition >= info.loopEndPosition
        )
            return;
        _fileInfo = info;
        _fileContent = file[HeaderSize..].ToArray();
    }

    /// <summary>Returns the strengths at one sample, or zero after the last sample.</summary>
    public VibrationControlDesc RetrieveValue(int sampleValue, float amplitudeFactor)
    {
        int place = sampleValue * BytesInSample;
        if (place < 0 || place + 1 >= _fileContent.Length)
            return VibrationControlDesc.zero;
        float factor = amplitudeFactor * _amplitudeFactor / byte.MaxValue;
        return new VibrationControlDesc(_fileContent[place] * factor, _fileContent[place + 1] * factor);
    }

    /// <summary>Reads the file in advance, not when it is first needed.</summary>
    protected override void OnEnable() => Load();
}
