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

    /// <summary>In seconds; 0 without one.</summary>
    private float FindRecord() => _trackUID is { } track && KivoPlayerStats.ContainsTrackRecords(track)
        ? KivoPlayerStats.GetTrackRecords(track)!.LapTimeMS / 1000f : 0f;

    private string NameGhost()
    {
        string player = GameManager.TryGetInstance?.PlayerProfile?.ServerUID is { Length: > 0 } known ? known : "player";
        return $"{IFile.GhostsFolder}{_trackUID ?? 0}/{_cars[_chosen]}/{player}";
    }

    /// <param name="lapTime">Seconds; 0 without a full lap.</param>
    private void KeepRecords(float lapTime)
    {
        if (_trackUID is { } track)
            KivoPlayerStats.Improve(track, (int)MathF.Round(lapTime * 1000f), (int)(_topSpeed * Constants.MpsToKmph));
    }
}
