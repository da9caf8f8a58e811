using System.Globalization;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Reads the display as a driver does, and compares it with the state of the race.</summary>
internal static class ShownRace
{
    /// <summary>Tolerance in seconds, because the display truncates times to hundredths.</summary>
    public const float Precision = 0.0101f;

    public static void AssertTrue(IKivoRaceMode race)
    {
        Racer player = race.MainRacer!;
        var display = (UIKivoHUD)player.View!.RaceHud!.SpecializedHud!;
        display.PositionPanel.UpdatePositionPanel(refresh: true);
        LiveRanking ranking = race.Ranking!;
        Racer first = Find(1);
        UIPositionPanelItem[] rows = [.. display.PositionPanel.GetComponentsInChildren<UIPositionPanelItem>()];
        Assert.Equal(Math.Min(race.RacersCount, 6), rows.Length);
        Assert.Single(rows, row => int.Parse(row._rankText!.Text) == ranking.PlayerRank);
        foreach (UIPositionPanelItem row in rows)
        {
            Racer racer = Find(int.Parse(row._rankText!.Text));
            Assert.Equal(racer.Pilot!.Tag, row._tagText!.Text);
            RacingLineAnalyzer line = racer.Actor!.Dynamics.RacingLineAnalyzer!;
            float left = HasFinished(racer) ? 0f : (line.RaceMaxMainDistance - line.MainDistance) / KivoConstants.METER_TO_SECONDS;
            float gap = HasFinished(first)
                ? GetTime(racer) + left - GetTime(first)
                : (first.Actor!.RacingLineDistance - racer.Actor!.RacingLineDistance) / KivoConstants.METER_TO_SECONDS;
            Assert.Equal(racer == first ? GetTime(first) : gap, Read(row._chronoText!), Precision);
        }

        int laps = race.RaceModeSettings!.LapCount;
        Assert.EndsWith($" {Math.Min(player.Progression!.CurrentLap + 1, laps)}/{laps}", display.LapCounterWidget!._lapText.Label!.Text);
        for (int i = 0; i < display.SectorPanel._sectors.Count; i++)
        {
            UIKivoSectorPanelItem sector = display.SectorPanel._sectors[i];
            if (!sector.IsRivalChronoLocked && !display.SectorPanel.DisplayPlayerBestSectors)
                Assert.Equal(GetSectorTime(race.RivalRacer!.Progression!), sector.RivalChrono, 0.05f);
            if (sector.PlayerChrono < 0f)
                continue;
            // The label of a running timer is only updated every third frame, so compare the timer itself.
            if (!sector.IsPlayerChronoLocked)
                Assert.Equal(GetSectorTime(player.Progression), sector.PlayerChrono, 0.05f);
            else
                Assert.Equal(player.Progression.GetSectorById(i)!.SectorTime, Read(sector._playerChronoText), Precision);
        }

        static float GetSectorTime(RacerProgression racer) => racer.ComputeLapTime(racer.TotalTimeInSeconds) - racer.LastCheckpointTime;
        Racer Find(int place) => race.Racers.Single(racer => racer.Actor == ranking.SortedActors[place - 1]);
        bool HasFinished(Racer racer) => racer.Progression!.FinishLineCrossTime > 0f;
        float GetTime(Racer racer) =>
            HasFinished(racer) ? racer.Progression!.FinishLineCrossTime : player.Progression!.EffectiveTotalTimeInSeconds;
    }

    /// <summary>Returns the time on a label, in seconds.</summary>
    public static float Read(Label label)
    {
        string[] parts = label.Text.Trim().Split(':');
        float seconds = float.Parse(parts[^1], CultureInfo.InvariantCulture);
        return parts.Length > 1 ? int.Parse(parts[0]) * 60 + seconds : seconds;
    }
}
