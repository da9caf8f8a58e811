using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Driving;

// The player's best lap and top speed outlive the drive: menus show them.
public sealed partial class TestDrive
{
    private int? _trackUID;

    // Metres a second, and metres.
    private float _topSpeed, _distance;

    private static int? FindTrack(string levelName) => DatabaseManager.HasInstance
        ? DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(levelName)?.UniqueID : null;

    /// <summary>In seconds; 0 without one.</summary>
    private float FindRecord() => _trackUID is { } track && GameManager.HasInstance && KivoPlayerStats.ContainsTrackRecords(track)
        ? KivoPlayerStats.GetTrackRecords(track)!.LapTimeMS / 1000f : 0f;

    private string NameGhost()
    {
        string player = GameManager.TryGetInstance?.PlayerProfile?.ServerUID is { Length: > 0 } known ? known : "player";
        return $"{IFile.GhostsFolder}{_trackUID ?? 0}/{_cars[_chosen]}/{player}";
    }

    /// <summary>Once for the whole drive.</summary>
    private void KeepRecords()
    {
        if (_trackUID is { } track && GameManager.HasInstance)
        {
            KivoPlayerStats.UpdateTrackRecords(
                track, (int)(_laps!.BestTime * 1000f), (int)(_topSpeed * Constants.MpsToKmph), (long)MathF.Ceiling(_distance));
        }
    }
}
