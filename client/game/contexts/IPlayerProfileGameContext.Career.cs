using Zorvik.Common.Player;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.GameManagement;

// The career is the player's progress on the world map. It is separate from the profile and only loaded when the map is opened.
public partial class IPlayerProfileGameContext
{
    private QuorPlayerProfile? _career;

    /// <summary>The player's progress on the world map; null until the map has been opened.</summary>
    public QuorPlayerProfile? Career => PlayerProfile as QuorPlayerProfile ?? _career;

    /// <summary>Returns the career, and loads it if necessary.</summary>
    public QuorPlayerProfile OpenCareer()
    {
        if (Career is { } existing)
            return existing;
        // Assigned first, since loading already uses it.
        _career = new QuorPlayerProfile { AuthLogin = PlayerProfile.ServerUID };
        GameManager.GameModeStopped += OnGameModeStopped;
        RateCars(_career);
        if (Saves.LoadPlayerProfile(_career) is Savegame.LoadResult.NoFile or Savegame.LoadResult.Success)
            return _career;
        // The file can't be loaded, so create a new career. The old file isn't lost: it has already been renamed, or the next save renames it.
        if (!Saves.HasPlayerProfileFile())
            Saves.LoadPlayerProfile(_career);
        else
            Saves.InitProfile(_career);
        return _career;
    }

    /// <summary>Saves the career if it has changed. The file is written at most every ten seconds, and when the game ends.</summary>
    public void SaveCareer()
    {
        if (_career is { } career)
            Saves.SavePlayerProfile(career, createPlayerProfile: false, ignoreDirty: false, ignoreAccessLapse: false);
    }

    /// <summary>Saves the changes from the map or a race.</summary>
    private void OnGameModeStopped(IGameMode mode) => SaveCareer();

    /// <summary>Unloads the career of another player. Assigns a career without an owner to the signed-in player.</summary>
    private void CheckCareer(IPlayerProfile player)
    {
        if (_career is not { } career || player.ServerUID.Length == 0 || player.ServerUID == career.AuthLogin)
            return;
        bool isNamed = career.AuthLogin.Length == 0;
        if (isNamed)
            career.AuthLogin = player.ServerUID;
        else
            _career = null;
        Saves.SavePlayerProfile(career, createPlayerProfile: true, ignoreDirty: isNamed, ignoreAccessLapse: true);
    }
}
