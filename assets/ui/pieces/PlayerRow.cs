using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Ui;

/// <summary>A row about a player of the career: portrait, league, name, level, stars and points.</summary>
public static class PlayerRow
{
    public const float Height = 84f;

    private const float Icon = 60f;

    /// <param name="row">Must be empty, such as the row of a list.</param>
    public static PlayerInfo Fill(Component row)
    {
        HorizontalLayout line = UiKit.Row(row, UiStyle.Gap).Fill(28f, 0f, 28f);
        var info = row.SceneObject.AddComponent<PlayerInfo>();
        info._playerPortrait = line.Picture(72f, 48f);
        info._playerLeagueImage = line.Picture(Icon, Icon).SceneObject.AddComponent<LeagueImage>();
        info._playerLeagueImage._leagueDatabase = LeagueEmblems.Database;
        info._playerLeagueImage._image = info._playerLeagueImage.GetComponent<Image>();
        Label name = UiKit.Fit(UiKit.Text(line, UiStyle.Action, "")).Sized(140f, 48f, flexible: 1f);
        info._textPlayerName = name.SceneObject.AddComponent<PlayerNameText>();
        info._textPlayerName._leagueDatabase = LeagueEmblems.Database;
        info._levelText = UiKit.Text(line, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight).Sized(60f, 48f);
        Image level = UiKit.Box(line, "Level").Sized(160f, 24f).Gauge();
        info._levelGauge = level.SceneObject.AddComponent<XPGauge>();
        info._levelGauge._gaugeImage = level;
        info._playerStars = Count(line, 90f);
        info._playerStars._showUnit = false;
        UiKit.Text(line, UiStyle.Action, "★", UiStyle.Gold).Sized(30f, 48f);
        info._playerLeaguePoints = Count(line, 170f);
        info._playerLeaguePoints._unit = Consumable.CupPoint;
        return info;
    }

    private static TextCounter Count(Component line, float width)
    {
        Label label = UiKit.Text(line, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).Sized(width, 48f);
        var counter = label.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = label;
        return counter;
    }
}
