using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Duel.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>Loading screen of a duel: both drivers, or the current step of the tutorial.</summary>
public sealed class KivoDuelTransitionContent : KivoTrackSpecificTransitionContent
{
    [Authored]
    internal SceneObject _duelSpecificPanel = null!;

    [Authored]
    internal SceneObject _tutorialSpecificPanel = null!;

    [Authored]
    internal Image? _tutorialSpecificBackground;

    [Authored]
    internal LoadingScreenPlayerPresentation _playerPresentation = null!;

    [Authored]
    internal LoadingScreenPlayerPresentation _opponentPresentation = null!;

    [Authored]
    internal LocalizedRichText _raceTutoStep = null!;

    [Authored]
    internal DuelRaceDataUI _raceData = null!;

    [Authored]
    internal Label? _personalBestLap;

    [Authored]
    internal Label? _personalTopSpeed;

    private ResourceData? _tutorialPicture;

    public override void Initialize()
    {
        base.Initialize();
        _playerPresentation.Initialize(KivoPlayerProfile.Current);
        _opponentPresentation.Initialize(MatchMaker.TryGetInstance?.OpponentProfile);
        if (Race is not null)
        {
            _raceData.Initialize(Segment, "COMMON_GAME_MODE_DUEL");
            PersonalBest.Show(TrackUID, _personalBestLap, _personalTopSpeed);
        }
        if (TutorialManager.IsPlayerInTutorialLeague())
            DisplayTutorialSpecificContent();
        else
            HideTutorialSpecificContent();
    }

    protected override void OnDestroy()
    {
        _tutorialPicture?.Delete();
        _tutorialPicture = null;
        base.OnDestroy();
    }

    /// <summary>Shows the current step of the tutorial, unless the race isn't part of it.</summary>
    private void DisplayTutorialSpecificContent()
    {
        KivoOnBoardingSettingsDescription? tutorial = DatabaseManager
            .Instance.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.KivoOnBoardingSettings;
        if (Race is null || tutorial?.FindOnBoardingRace(Race.UniqueID) is not { } step)
        {
            HideTutorialSpecificContent();
            return;
        }
        _duelSpecificPanel.SetActive(false);
        _tutorialSpecificPanel.SetActive(true);
        InitializeTutorialBackground(step);
        InitializeTutorialStep(step, tutorial.OnBoardingRacesCount);
    }

    private void InitializeTutorialBackground(KivoOnBoardingSettingsDescription.OnBoardingRaceSettings race)
    {
        _tutorialPicture = new ResourceData();
        RoutineManager.Start(_tutorialPicture.LoadAssetRoutine<Sprite>(race.TrackPreviewPath, ShowTutorialBackground, null));
    }

    private void InitializeTutorialStep(KivoOnBoardingSettingsDescription.OnBoardingRaceSettings race, int onBoardingRacesCount) =>
        _raceTutoStep.AddReplacementString("%%count%%", $"{race.RaceIndex + 1}/{onBoardingRacesCount}");

    private void HideTutorialSpecificContent()
    {
        _duelSpecificPanel.SetActive(true);
        _tutorialSpecificPanel.SetActive(false);
    }

    private void ShowTutorialBackground(Sprite? picture, object? data)
    {
        if (picture == null || _tutorialSpecificBackground == null)
            return;
        _tutorialSpecificBackground.SceneObject.SetActive(true);
        _tutorialSpecificBackground.Sprite = picture;
    }
}
