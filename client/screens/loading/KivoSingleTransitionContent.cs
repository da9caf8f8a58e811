using System.Globalization;
using Zorvik.Kivo.Duel.UI;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>Loading screen of a solo drive or of a race against AI rivals.</summary>
public sealed class KivoSingleTransitionContent : KivoTrackSpecificTransitionContent
{
    [Authored]
    internal LoadingScreenPlayerPresentation _playerPresenter = null!;

    [Authored]
    internal Label _nbLaps = null!;

    [Authored]
    internal Label _Difficulty = null!;

    [Authored]
    internal DuelRaceDataUI _raceData = null!;

    [Authored]
    internal Label? _personalBestLap;

    [Authored]
    internal Label? _personalTopSpeed;

    public override void Initialize()
    {
        base.Initialize();
        if (KivoPlayerProfile.Current is { } player)
            _playerPresenter.Initialize(player);
        if (Race is null)
        {
            _raceData.Hide();
            return;
        }
        _nbLaps.Text = Race.LapCount.ToString(CultureInfo.InvariantCulture);
        _Difficulty.Text = GameTerms.GetLocalizedDifficulty(RaceData!.RaceDifficulty);
        bool isAlone = Array.Exists(GameManager.Instance.StackedGameModes, mode =>
            mode.ModeType == GameManager.DunvikGameModes.TimeAttack && ReferenceEquals(mode.RuntimeData, RaceData)
        );
        // Without rivals there is no difficulty to show.
        _Difficulty.Transform.Parent!.SceneObject.SetActive(!isAlone);
        _raceData.Initialize(Segment, isAlone ? "GAMEMODE_TIMEATTACK" : "COMMON_GAME_MODE_SINGLE");
        PersonalBest.Show(TrackUID, _personalBestLap, _personalTopSpeed);
    }
}
