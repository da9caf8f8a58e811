using Zorvik.Common.Player;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.GameManagement;

// What the player has reached on the world map lies beside his profile. Who never opens the map pays nothing for it.
public partial class IPlayerProfileGameContext
{
    private QuorPlayerProfile? _career;

    /// <summary>What the player has reached on the world map; none before that was opened.</summary>
    public QuorPlayerProfile? Career => PlayerProfile as QuorPlayerProfile ?? _career;

    /// <summary>Loads the career for the map, which needs it before it shows anything.</summary>
    public QuorPlayerProfile OpenCareer()
    {
        if (Career is { } known) return known;
        // Held first: what is read and opened now looks for it here.
        _career = new QuorPlayerProfile { AuthLogin = PlayerProfile.ServerUID };
        GameManager.GameModeStopped += OnGameModeStopped;
        RateCars(_career);
        if (Saves.LoadPlayerProfile(_career) is Savegame.LoadResult.NoFile or Savegame.LoadResult.Success) return _career;
        // A damaged file lies aside by now. One that can't be read stays until there is something to write.
        if (!Saves.HasPlayerProfileFile()) Saves.LoadPlayerProfile(_career);
        else Saves.InitProfile(_career);
        return _career;
    }

    /// <summary>Written once in ten seconds, and when the game ends.</summary>
    public void SaveCareer()
    {
        if (_career is { } career) Saves.SavePlayerProfile(career, createPlayerProfile: false, ignoreDirty: false, ignoreAccessLapse: false);
    }

    /// <summary>Whatever has changed on the map, or in a race.</summary>
    private void OnGameModeStopped(IGameMode mode) => SaveCareer();

    /// <summary>Somebody else may have signed in. Who played without services has his name now.</summary>
    private void CheckCareer(IPlayerProfile player)
    {
        if (_career is not { } career || player.ServerUID.Length == 0 || player.ServerUID == career.AuthLogin) return;
        bool isNamed = career.AuthLogin.Length == 0;
        if (isNamed) career.AuthLogin = player.ServerUID;
        else _career = null;
        Saves.SavePlayerProfile(career, createPlayerProfile: true, ignoreDirty: isNamed, ignoreAccessLapse: true);
    }
}
