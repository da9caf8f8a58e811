using RaceData;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Race;

namespace Zorvik.Brenik.Race;

/// <summary>The player's permissions in a race and after it. A new instance contains none.</summary>
public sealed class RacePermissions : IRacePermissions
{
    private RaceModePermissions _permissions;

    /// <summary>Returns all permissions except those for competing and for the pause menu's options.</summary>
    public static RacePermissions AllFree() =>
        new()
        {
            _permissions =
                RaceModePermissions.All
                & ~(RaceModePermissions.CanCompete | RaceModePermissions.CanReCompete | RaceModePermissions.OptionsPauseMenu),
        };

    /// <summary>Returns the player's permissions in the current race, or null outside of races.</summary>
    public static RacePermissions? GeneratePermissions()
    {
        if (GameManager.Instance.CurrentGameMode is not IRaceMode race)
        {
            Logger.LogError("RacePermissions", "The current game mode is not a race mode.");
            return null;
        }
        var permissions = new RacePermissions();
        permissions.AddIf(GamePermissionFlags.MenuPauseOptions, RaceModePermissions.OptionsPauseMenu);
        permissions.AddIf(GamePermissionFlags.MenuPauseGiveUp, RaceModePermissions.CanGiveUp);
        permissions.AddIf(GamePermissionFlags.EndRaceQuit, RaceModePermissions.CanQuitLeaderboard);
        permissions.AddIf(GamePermissionFlags.EndRaceGoShop, RaceModePermissions.CanGoShopLeaderboard);

        RaceModeData? data = race.RaceModeData;
        if (data?.Modifier == RaceModeModifier.DailyEvent)
            permissions.AddFlag(RaceModePermissions.CanReCompete);
        else if (race.GetEvent() is EventPvP { TicketsNeeded: true } contest)
            permissions.AddPaid(contest, data?.GetParameterState(RaceModeDataParameters.PracticeMode) == true);
        else
        {
            permissions.AddIf(GamePermissionFlags.MenuPauseRetry, RaceModePermissions.CanRetryPauseMenu);
            permissions.AddIf(GamePermissionFlags.EndRaceRetry, RaceModePermissions.CanRetryLeaderboard);
        }
        if (data?.Modifier is not (RaceModeModifier.CarEvent or RaceModeModifier.TestDrive) && data?.Event?.Type != MapElementType.Tuto)
            permissions.AddFlag(RaceModePermissions.UseGoToMapButtonForExit);
        return permissions;
    }

    public RaceModePermissions Internal => _permissions;

    /// <summary>Returns whether at least one of the flags is set.</summary>
    public bool HasFlag(RaceModePermissions flag) => (_permissions & flag) != 0;

    public void AddFlag(RaceModePermissions flag) => _permissions |= flag;

    public void RemoveFlag(RaceModePermissions flag) => _permissions &= ~flag;

    private void AddIf(GamePermissionFlags allowed, RaceModePermissions flag)
    {
        if (GameManager.Instance.HasPermissions(allowed))
            AddFlag(flag);
    }

    /// <summary>Adds the permissions of an event with paid entries. Competing costs a ticket; practice is free.</summary>
    private void AddPaid(EventPvP contest, bool isPractice)
    {
        if (isPractice)
        {
            AddFlag(RaceModePermissions.CanCompete | RaceModePermissions.CanRetryPauseMenu);
            AddIf(GamePermissionFlags.EndRaceRetry, RaceModePermissions.CanRetryLeaderboard);
            return;
        }
        AddFlag(RaceModePermissions.CanReCompete);
        if (contest.Type != MapElementType.ESportsEvent)
            AddFlag(RaceModePermissions.CanPractice);
    }
}
