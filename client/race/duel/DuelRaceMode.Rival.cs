using System.Collections;
using Vehicle;
using Zorvik.AI;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;
using static RacerProgression;

namespace Zorvik.Kivo.Race;

// The AI rival: its strength, and its remaining times when the player's race ends first.
public sealed partial class DuelRaceMode
{
    private const float AI_RANDOM_TIME_OFFSET = 0.1f;

    private IEnumerator? _aiFinishRace;
    private Routine? _aiFinishRaceRoutine;
    private bool _terminateAIFinishRaceRoutine;

    public bool IsAiRival() => !IsRivalHuman;

    public ILeagueElement? GetAiReferenceLeague(KivoLeagueCatalog leagueCatalog, bool isAiRival) =>
        _playerProfile is { } player
            ? GetAiReferenceLeague(leagueCatalog, player.Ranking, _opponentPublicProfile?.Ranking, isAiRival)
            : null;

    /// <summary>
    /// Returns the league that sets the strength of the AI cars. Against a human rival it's the weaker player's league, which has the higher number.
    /// </summary>
    public static ILeagueElement? GetAiReferenceLeague(
        KivoLeagueCatalog leagueCatalog,
        KivoPlayerRanking playerRanking,
        KivoPlayerRanking? rivalRanking,
        bool isAiRival
    )
    {
        KivoPlayerRanking other = isAiRival || rivalRanking is null ? playerRanking : rivalRanking;
        int league = Math.Max(playerRanking.LeagueTier, other.LeagueTier);
        return league == leagueCatalog.Configuration?.EliteLeagueIndex
            ? leagueCatalog.Description?.GetEliteLeague(
                Math.Max(playerRanking.EliteLeagueTier, other.EliteLeagueTier),
                clampEliteLeagueIndex: true
            )
            : leagueCatalog.Description?.GetLeague(league, clampLeagueIndex: true);
    }

    // Offsets of the rival's performance index. A league's own offset replaces the game's default.

    public static float GetAiRivalSegmentPiOffset(
        int pi,
        SegmentType segment,
        ILeagueElement league,
        KivoRaceDifficultyModifiersDescription defaultModifiers
    ) =>
        league.TryGetAiSegmentPiOffset(pi, segment, out float offset) || defaultModifiers.TryGetSegmentPiOffset(pi, segment, out offset)
            ? offset
            : 0f;

    public static float GetAiRivalTrackPiOffset(
        int pi,
        int trackId,
        ILeagueElement league,
        KivoRaceDifficultyModifiersDescription defaultModifiers
    ) =>
        league.TryGetAiTrackPiOffset(pi, trackId, out float offset) || defaultModifiers.TryGetTrackPiOffset(pi, trackId, out offset)
            ? offset
            : 0f;

    public override AiSetup? SelectAiSetup()
    {
        if (_playerProfile is not { Ranking.LeagueTier: < KivoConstants.TUTORIAL_LEAGUE })
            return base.SelectAiSetup();
        return FindReferenceLeague() is { } league
            ? new AiSetup(
                league.MinAiProfileRatio,
                league.MaxAiProfileRatio,
                assistancesRatio: 1f,
                waitRatio: 1f,
                pursuitRatio: 1f,
                racingBehaviourUID: 1,
                exhaustionProfileSetUID: 1
            )
            : base.SelectAiSetup();
    }

    /// <summary>Sets the performance of the AI cars. It rises with the player's cups within the league.</summary>
    private void SetAIPIs()
    {
        if (_playerProfile is not { } player || FindReferenceLeague() is not { } league)
            return;
        int cups = player.Ranking.CupsPoints;
        if (IsRivalHuman)
            cups = Math.Max(cups, _opponentPublicProfile?.Ranking.CupsPoints ?? 0);
        Vector2 range = league.AiRivalDifficultySettings.LeaguePiRange;
        float pi = Utils.ClampedIntervalLerp(cups, league.MinCupsPoints, league.MaxCupsPoints, range.X, range.Y);
        float offsets = 0f;
        float streak = 0f;
        if (SeriesSettings?.RaceDifficultyModifiers is { } modifiers)
        {
            offsets =
                GetAiRivalSegmentPiOffset((int)pi, RaceModeData?.SegmentType ?? SegmentType.RaceStart, league, modifiers)
                + GetAiRivalTrackPiOffset((int)pi, Track?.UniqueID ?? 0, league, modifiers);
        }
        if (!IsRivalHuman && SeriesSettings is { DisableAiWinningStreak: false } && league.WinStreakSettings is { } streaks)
            streak = streaks.GetPiOffset((int)pi, player.Ranking.WinLoseStreak);
        // The offset for winning and losing streaks is added twice by design.
        DynamicSettings strength = RnDHelpers.GenerateDynamicSettings(
            new RuntimePerformanceStats((int)MathF.Max(0f, MathF.Round(pi + streak + offsets + streak)))
        );
        for (int i = Racers.Count - 1; i >= 0; i--)
        {
            Racer racer = Racers[i];
            if (racer.Actor is not { HasDynamics: true } car || racer == MainRacer)
                continue;
            if (racer == RivalRacer ? !IsRivalHuman : racer.Type == ActorType.RaceAI && car.Controller is not null)
                car.Dynamics.DynamicSettings = strength;
        }
    }

    private ILeagueElement? FindReferenceLeague() =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is { } leagues
            ? GetAiReferenceLeague(leagues, !IsRivalHuman)
            : null;

    /// <summary>Makes up the remaining times of an AI rival who is still driving when the player's race ends.</summary>
    private void FakeRivalsFinish(bool playerFinishedRace)
    {
        if (IsRivalHuman || RivalRacer is null || HasFinished(RivalRacer) || _aiFinishRace is not null)
            return;
        _aiFinishRace = playerFinishedRace ? FakeFinishFromPlayer() : FakeFinishFromTrack();
        _aiFinishRaceRoutine = StartRoutine(_aiFinishRace);
    }

    /// <summary>Sends the rival's remaining times at once, because the player is leaving the race.</summary>
    private void EndFakedFinish()
    {
        if (_aiFinishRace is not { } rest)
            return;
        _terminateAIFinishRaceRoutine = true;
        // Run the routine to its end: stopping it would lose the remaining times.
        while (rest.MoveNext()) { }
        StopRoutine(_aiFinishRaceRoutine);
        _terminateAIFinishRaceRoutine = false;
        _aiFinishRaceRoutine = null;
    }

    /// <summary>Makes up the rival's times from the player's time and the current gap on the track.</summary>
    private IEnumerator FakeFinishFromPlayer()
    {
        RacerProgression own = MainRacer!.Progression!;
        float playerTime = own.FinalTimeInSeconds;
        float gap = (MainRacer.Actor!.RacingLineDistance - RivalRacer!.Actor!.RacingLineDistance) / KivoConstants.METER_TO_SECONDS;
        float time = playerTime + gap;
        float[] sectors = Enumerable
            .Range(0, KivoConstants.DUEL_SECTORS_COUNT)
            .Select(i =>
                (own.GetSectorById(i) is { IsSet: true } sector ? sector.BestTime / playerTime : 1f / KivoConstants.DUEL_SECTORS_COUNT)
                * time
            )
            .ToArray();
        return SendRivalTimes(sectors, time, timer: playerTime);
    }

    /// <summary>Makes up the rival's times from a typical pace with a small random offset.</summary>
    private IEnumerator FakeFinishFromTrack()
    {
        float lapLength = RivalRacer?.Actor is { HasDynamics: true } car ? car.Dynamics.RacingLineAnalyzer?.RaceLapLength ?? 0f : 0f;
        List<float> markers = Race?.MarkerTimes ?? [];
        var sectors = new float[markers.Count];
        for (int i = 0; i < sectors.Length; i++)
        {
            float share = markers[(i + 1) % markers.Count] - markers[i];
            if (share < 0f)
                share += 1f;
            sectors[i] =
                lapLength
                * share
                / KivoConstants.METER_TO_SECONDS
                * (1f + SharedRandom.Range(-AI_RANDOM_TIME_OFFSET, AI_RANDOM_TIME_OFFSET));
        }
        float driven = RivalRacer?.Progression?.EffectiveTotalTimeInSeconds ?? 0f;
        return SendRivalTimes(sectors, MathF.Max(driven, sectors.Sum() * (RaceModeSettings?.LapCount ?? 1)), driven);
    }

    /// <summary>Sends each remaining time when the rival would reach it. Time also passes while the game is paused.</summary>
    private IEnumerator SendRivalTimes(float[] sectors, float time, float timer)
    {
        Logger.Log(
            nameof(DuelRaceMode),
            FormattableString.Invariant($"Will send race finish for AI in {time - timer:0.00} seconds ({time:0.00} seconds)")
        );
        float passed = 0f;
        for (int i = 0; i < Math.Min(sectors.Length, KivoConstants.DUEL_SECTORS_COUNT); i++)
        {
            if (RivalRacer?.Progression?.GetSectorById(i) is { IsSet: true } driven)
            {
                Logger.Log(
                    nameof(DuelRaceMode),
                    FormattableString.Invariant($"Sector {i} already finished by AI in : {driven.BestTime:0.00} seconds")
                );
                passed += driven.BestTime;
                // The times of the other sectors were sent when the car passed them. The last sector's time is normally sent at the finish, so send
                // it here.
                if (i == KivoConstants.DUEL_SECTORS_COUNT - 1)
                    _kivoSyncMultiplayerWrapper?.OpponentPassedSector(i, ToTicks(driven.BestTime));
                continue;
            }
            passed += sectors[i];
            while (passed > timer && !_terminateAIFinishRaceRoutine)
            {
                timer += Clock.UnscaledFrameTime;
                yield return null;
            }
            Logger.Log(nameof(DuelRaceMode), FormattableString.Invariant($"Sending fake AI sector {i} time : {sectors[i]:0.00} seconds"));
            _kivoSyncMultiplayerWrapper?.OpponentPassedSector(i, ToTicks(sectors[i]));
        }
        Logger.Log(nameof(DuelRaceMode), FormattableString.Invariant($"Sending fake AI finish time : {time:0.00} seconds"));
        _kivoSyncMultiplayerWrapper?.OpponentFinishedRace(ToTicks(time), 0f, 0f, 0f);
        _aiFinishRace = null;
    }
}
