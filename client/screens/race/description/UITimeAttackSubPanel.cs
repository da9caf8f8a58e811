using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using MapRace = Zorvik.Brenik.Catalogs.Race;

/// <summary>Shows the player's best time in a time attack or derby.</summary>
public sealed class UITimeAttackSubPanel : UIRaceSubPanel
{
    [Authored]
    internal Label _textBestTime = null!;

    public override void Init(Event? currentEvent, MapRace race, LeaderBoard? leaderboard) => ShowBestTime(leaderboard);

    public override void OnLeaderboardUpdated(LeaderBoard leaderboard) => ShowBestTime(leaderboard);

    private void ShowBestTime(LeaderBoard? leaderboard)
    {
        float time = leaderboard?.RankFields.Find(static row => row.IsPlayer)?.Value ?? 0f;
        // No character width is set, because all digits of this font have the same width.
        _textBestTime.Text = RankFieldHelpers.FormatTime(time, characterSpacing: 0f, useSpacingFirst: true);
    }
}
