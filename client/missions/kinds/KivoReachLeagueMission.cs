using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Missions;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires reaching a league. The best league has the lowest number.</summary>
public class KivoReachLeagueMission : IGenericMission<GenericMissionData>
{
    [DtdSerializeField]
    internal int _leagueToReach = 8;

    public int LeagueToReach => _leagueToReach;

    /// <summary>The league in which players start.</summary>
    private protected virtual int FirstLeague => KivoConstants.TUTORIAL_LEAGUE;

    public override bool IsFinished() => _data?.IsFinished == true;

    /// <summary>Returns the progress from the first league to the required one.</summary>
    public override float GetProgress()
    {
        if (IsFinished())
            return 1f;
        if (!GetReachedLeague(out int reached) || FirstLeague <= _leagueToReach)
            return 0f;
        return Maths.Clamp01((FirstLeague - reached) / (float)(FirstLeague - _leagueToReach));
    }

    public override string GetFormattedCompletedSteps() => IsFinished() ? "1" : "0";

    public override string GetFormattedProgression() => GetReachedLeague(out int reached) ? $"{reached}/{_leagueToReach}" : "";

    public override string GenerateMissionDetailsString() => $"Reach League {_leagueToReach}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%leagueTier%%", $"{_leagueToReach}");
    }

    public override void ForceFinishMission()
    {
        if (_data is { } data)
            data.IsFinished = true;
    }

    public override void Activate()
    {
        base.Activate();
        CheckIfLeagueIsReached();
        RegisterToLeagueChangedEvent();
    }

    public override void Deactivate()
    {
        UnregisterToLeagueChangedEvent();
        base.Deactivate();
    }

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        CheckIfLeagueIsReached();
        RegisterToLeagueChangedEvent();
    }

    public override void OnGameModeStopped(IGameMode gameMode) => UnregisterToLeagueChangedEvent();

    protected virtual void RegisterToLeagueChangedEvent()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.LeagueChangedEvent += OnLeagueChanged;
    }

    protected virtual void UnregisterToLeagueChangedEvent()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.LeagueChangedEvent -= OnLeagueChanged;
    }

    protected virtual bool GetReachedLeague(out int league)
    {
        league = KivoPlayerProfile.Current?.Ranking is { IsValid: true } ranking ? ranking.HighestLeagueReached : int.MaxValue;
        return league != int.MaxValue;
    }

    /// <summary>Called when the player's league has changed. The new league is negative if there is none.</summary>
    internal void OnLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        if (nextLeague >= 0 && nextLeague <= _leagueToReach)
            ForceFinishMission();
    }

    private void CheckIfLeagueIsReached()
    {
        if (!IsFinished() && GetReachedLeague(out int reached) && reached <= _leagueToReach)
            ForceFinishMission();
    }
}

/// <summary>Requires reaching a tier of the elite league.</summary>
public sealed class KivoReachEsportLeagueMission : KivoReachLeagueMission
{
    private protected override int FirstLeague =>
        (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Description?.GetEliteLeaguesCount() ?? 0) - 1;

    public override string GenerateMissionDetailsString() => $"Reach Esport League {_leagueToReach}";

    protected override void RegisterToLeagueChangedEvent()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.EliteLeagueChangedEvent += OnEliteLeagueChanged;
    }

    protected override void UnregisterToLeagueChangedEvent()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.EliteLeagueChangedEvent -= OnEliteLeagueChanged;
    }

    /// <summary>Returns whether the player has ever reached the elite league. If not, the profile contains 0.</summary>
    protected override bool GetReachedLeague(out int league)
    {
        league = KivoPlayerProfile.Current?.Ranking is { IsValid: true, HighestEliteLeagueReached: > 0 } ranking
            ? ranking.HighestEliteLeagueReached
            : int.MaxValue;
        return league != int.MaxValue;
    }

    private void OnEliteLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        if (nextLeague > 0)
            OnLeagueChanged(previousLeague, nextLeague, newHighestLeague);
    }
}
