using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Shows the first three of a finished championship.</summary>
public sealed class ChampionshipPodiumPanel : MainMenuPanel
{
    [Authored]
    internal Label _championshipName = null!;

    [Authored]
    internal ChampionshipPlayerItem _first = null!;

    [Authored]
    internal ChampionshipPlayerItem _second = null!;

    [Authored]
    internal ChampionshipPlayerItem _third = null!;

    [Authored]
    internal EngineEvent _onPodiumValidatedEvent = new();

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        if (Data is not { } data)
            return;
        _championshipName.SceneObject.SetActive(data.ConfigurationChosen is not null);
        _championshipName.Text = data.ConfigurationChosen?.GetName() ?? "";
        Show(_first, 1);
        Show(_second, 2);
        Show(_third, 3);

        void Show(ChampionshipPlayerItem place, int position)
        {
            MainMenuData.ChampionshipRanking? line = data.GetRankingAtPosition(position);
            place.SceneObject.SetActive(line is not null);
            if (line is not null)
                place.Initialize(line, position);
        }
    }

    // Bound to the button.
    public void OnValidation() => _onPodiumValidatedEvent.Invoke();
}
