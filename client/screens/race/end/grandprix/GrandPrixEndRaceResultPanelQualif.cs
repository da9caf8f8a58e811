using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The result of a qualifying session: the time compared to the objective, and the times of the sectors.</summary>
public sealed class GrandPrixEndRaceResultPanelQualif : GrandPrixEndRaceResultPanel
{
    private const int FirstStep = 0;
    private const int SectorCount = 3;
    private const int LastStep = 4;
    private const int NotInitialized = -1;

    [Authored]
    internal Color _neutralValueColor = Color.White;

    [Authored]
    internal Color _betterValueColor = new(1f, 0f, 1f);

    [Authored]
    internal Color _worseValueColor = new(1f, 0f, 1f);

    [Authored]
    internal Color _neutralValueColorBackground = Color.White;

    [Authored]
    internal Color _betterValueColorBackground = new(1f, 0f, 1f);

    [Authored]
    internal Color _worseValueColorBackground = new(1f, 0f, 1f);

    [Authored]
    internal Label _racerTimeText = null!;

    [Authored]
    internal Label _objectiveTimeText = null!;

    [Authored]
    internal Label _gapTimeText = null!;

    /// <summary>The sector headings.</summary>
    [Authored]
    internal List<LocalizedRichText> _sectorLabels = [];

    [Authored]
    internal ResultsData _playerResults = new();

    /// <summary>The row with the gaps to the objective, if the panel has one.</summary>
    [Authored]
    internal ResultsData? _opponentResults;

    [Authored]
    internal LocalizedString _didNotFinishLocalizedString = new();

    [Authored]
    internal string _sector1DisplayAnimationName = "Sector1Display";

    [Authored]
    internal string _sector2DisplayAnimationName = "Sector2Display";

    [Authored]
    internal string _sector3DisplayAnimationName = "Sector3Display";

    private GrandPrixRewardsHolder? _grandPrixRewardHolder;
    private ClipPlayer? _anim;
    private int _currentStep = NotInitialized;

    public override void Initialize(GrandPrixEndRacePanel grandPrixEndRacePanel, GrandPrixRaceMode gpRaceMode)
    {
        base.Initialize(grandPrixEndRacePanel, gpRaceMode);
        _grandPrixRewardHolder = gpRaceMode.GrandPrixRewardsHolder;
        for (int i = 0; i < _sectorLabels.Count; i++)
            _sectorLabels[i].AddReplacementString("%%count%%", $"{i + 1}");
        UpdateValues();
        _currentStep = FirstStep;
        _anim = GetComponent<ClipPlayer>();
        NextStep();
    }

    public void UpdateValues()
    {
        SetRaceTime();
        SetSectors();
    }

    public void SetRaceTime()
    {
        float time = 0f;
        float objective = 0f;
        _grandPrixRewardHolder?.TryGetPlayerRaceScore(out time);
        _grandPrixRewardHolder?.TryGetObjectiveRaceScore(out objective);
        _racerTimeText.Text = FormatTime(time);
        _objectiveTimeText.Text = FormatTime(objective);
        SetGapValue(_gapTimeText, time, objective, changeColor: true);
    }

    public void SetSectors()
    {
        for (int i = 0; i < SectorCount; i++)
        {
            float time = 0f;
            float objective = 0f;
            _grandPrixRewardHolder?.TryGetPlayerSectorChrono(i, out time);
            _grandPrixRewardHolder?.TryGetObjectiveSectorChrono(i, out objective);
            SetSectorValue(_playerResults._sectorTimes[i], time);
            if (_opponentResults is { } row && row._sectorTimes.Count > i)
                SetGapValue(row._sectorTimes[i], time, objective, changeColor: false);
            Color background = GetSectorBackgroundColor(time, objective);
            _playerResults._sectorBackgrounds[i].Color = background;
            _playerResults._sectorTimes[i].Color = GetSectorColor(background);
        }
    }

    public void SetSectorValue(Label label, float timeInSeconds) =>
        label.Text = timeInSeconds <= 0f ? _didNotFinishLocalizedString.Text : ResultTimes.FormatSector(timeInSeconds);

    public void SetGapValue(Label label, float playerTimeInSeconds, float opponentTimeInSeconds, bool changeColor)
    {
        if (playerTimeInSeconds <= 0f || opponentTimeInSeconds <= 0f)
        {
            label.Text = _didNotFinishLocalizedString.Text;
            return;
        }
        float gap = playerTimeInSeconds - opponentTimeInSeconds;
        if (changeColor)
            label.Color = gap > 0f ? _worseValueColorBackground : _betterValueColorBackground;
        label.Text = ResultTimes.FormatGap(gap);
    }

    /// <summary>Returns the colour for a sector compared to its objective. Without a time or an objective, the colour is neutral.</summary>
    public Color GetSectorBackgroundColor(float playerSector, float opponentSector) =>
        playerSector <= 0f || opponentSector == 0f ? _neutralValueColorBackground
        : playerSector > opponentSector && !Maths.Approximately(playerSector, opponentSector) ? _worseValueColorBackground
        : _betterValueColorBackground;

    public Color GetSectorColor(Color background) =>
        background == _betterValueColorBackground ? _betterValueColor
        : background == _worseValueColorBackground ? _worseValueColor
        : _neutralValueColor;

    /// <summary>Continues with the next step. Called at the end of each clip.</summary>
    public void CallNextStep(int currentStep)
    {
        if (currentStep == _currentStep)
            NextStep();
    }

    /// <summary>Plays the clip of the next step. Skips missing clips, so that the buttons always appear.</summary>
    public void NextStep()
    {
        if (_currentStep is < FirstStep or > LastStep)
            throw new NotImplementedException($"Step {_currentStep} is not handled !");
        while (_currentStep < SectorCount)
        {
            string clip = _currentStep switch
            {
                0 => _sector1DisplayAnimationName,
                1 => _sector2DisplayAnimationName,
                _ => _sector3DisplayAnimationName,
            };
            _currentStep++;
            if (_anim != null && _anim.Play(clip))
                return;
        }
        if (_currentStep == LastStep)
            return;
        _currentStep = LastStep;
        if (!AreExitButtonsShown)
            ActivateButtons(false);
    }

    private string FormatTime(float time) =>
        time > 0f ? StringFormattingTools.FormatTime(time, noSign: true) : _didNotFinishLocalizedString.Text;

    /// <summary>A row of sectors.</summary>
    [Storable]
    public sealed class ResultsData
    {
        [Authored]
        internal List<Label> _sectorTimes = [];

        [Authored]
        internal List<Image> _sectorBackgrounds = [];
    }
}
