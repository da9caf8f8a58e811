using System.Globalization;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>The names of both players on the loading screen of a duel.</summary>
public sealed class UIDuelTransitionMenu : Component
{
    private const string PlayerName = "Player1";
    private const string UnknownRival = "???";

    [Authored]
    internal Label _playerNameTxt = null!;

    [Authored]
    internal Label _rivalNameTxt = null!;

    [Authored]
    internal Label _playerCupTxt = null!;

    [Authored]
    internal List<SceneObject> _objectsToToggle = [];

    public void SetupDuelData()
    {
        _playerNameTxt.Text = PlayerName;
        if (KivoPlayerProfile.Current is not { } player)
        {
            Logger.LogError(nameof(UIDuelTransitionMenu), "Player profile cast failed");
            return;
        }
        _playerCupTxt.Text = player.Ranking.CupsPoints.ToString(CultureInfo.InvariantCulture);
        _rivalNameTxt.Text = MatchMaker.TryGetInstance is { Status: MatchMakerStatus.Found, OpponentProfile: { } opponent }
            ? Label.WithoutTags(opponent.Nickname)
            : UnknownRival;
        ShowDuelData();
    }

    public void ShowDuelData() => ToggleVisibility(visible: true);

    public void HideDuelData() => ToggleVisibility(visible: false);

    public void ToggleVisibility(bool visible)
    {
        _playerNameTxt.SceneObject.SetActive(true);
        _playerCupTxt.SceneObject.SetActive(true);
        _rivalNameTxt.SceneObject.SetActive(visible);
        foreach (SceneObject thing in _objectsToToggle)
            thing.SetActive(visible);
    }

    protected override void OnFirstFrame()
    {
        if (MatchMaker.HasInstance)
            SetupDuelData();
        else
            HideDuelData();
    }
}
