using Zorvik.Kivo.Event;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Race;

/// <summary>A result with the times of a lap's sectors; 0 for missing times.</summary>
public sealed class GrandPrixGPEventResult : GPEventResult
{
    private readonly float[] _sectorTimes = new float[KivoConstants.DUEL_SECTORS_COUNT];

    public override void Clear()
    {
        base.Clear();
        Array.Clear(_sectorTimes);
    }

    public void SetSectortTime(int sectorIndex, float time)
    {
        if (IsValid(sectorIndex))
            _sectorTimes[sectorIndex] = time;
    }

    public bool TryGetSectortTime(int sectorIndex, out float time)
    {
        time = IsValid(sectorIndex) ? Math.Max(_sectorTimes[sectorIndex], 0f) : 0f;
        return time > 0f;
    }

    private bool IsValid(int sectorIndex)
    {
        if ((uint)sectorIndex < (uint)_sectorTimes.Length)
            return true;
        Logger.LogError(nameof(GrandPrixGPEventResult), $"Invalid sector index {sectorIndex}");
        return false;
    }
}
