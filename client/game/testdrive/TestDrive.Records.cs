using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Driving;

// The player's best lap and top speed outlive the drive: menus show them.
public sealed partial class TestDrive
{
    private int? _trackUID;

    /// <summary>Metres a second.</summary>
    private float _topSpeed;

    private static int? FindTrack(string levelName) => DatabaseManager.HasInstance
        ? DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(levelName)?.UniqueID : null;

    /// <param name="lapTime">Seconds; 0 without a full lap.</param>
    private void KeepRecords(float lapTime)
    {
        if (_trackUID is { } track)
            KivoPlayerStats.Improve(track, (int)MathF.Round(lapTime * 1000f), (int)(_topSpeed * Constants.MpsToKmph));
    }
}
