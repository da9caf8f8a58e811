using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

// The values of the table. A time is 0 until it is known, and negative if the driver didn't finish.
public sealed partial class DuelEndRaceResultsPanel
{
    private const string NoValue = "-";

    [Authored]
    internal Color _neutralValueColor = Color.White;

    [Authored]
    internal Color _betterValueColor = Color.Magenta;

    [Authored]
    internal Color _worseValueColor = Color.Magenta;

    [Authored]
    internal Color _neutralValueColorBackground = Color.White;

    [Authored]
    internal Color _betterValueColorBackground = Color.Magenta;

    [Authored]
    internal Color _worseValueColorBackground = Color.Magenta;

    [Authored]
    internal LocalizedRichText _racerTimeText = null!;

    [Authored]
    internal LocalizedRichText _opponentTimeText = null!;

    [Authored]
    internal Label _gapTimeText = null!;

    /// <summary>The sector headings.</summary>
    [Authored]
    internal Label[] _sectorLabels = [];

    [Authored]
    internal ResultsData _playerResults = new();

    [Authored]
    internal ResultsData _opponentResults = new();

    [Authored]
    internal SceneObject _playerWinnerLabelObject = null!;

    [Authored]
    internal SceneObject _opponentWinnerLabelObject = null!;

    [Authored]
    internal LocalizedString _sectorLocalizedString = new();

    [Authored]
    internal LocalizedString _didNotFinishLocalizedString = new();

    [Authored]
    internal LocalizedString _pendingLocalizedString = new();

    public void UpdatePositions(int playerRanking, int opponentRanking)
    {
        bool hasTime = _duelRewardHolder!.GetPlayerRaceTime(out _);
        _duelRewardHolder.GetOpponentRaceTime(out float rival);
        _playerResults._positionText.Text = hasTime ? FormatPlace(playerRanking) : _didNotFinishLocalizedString.Text;
        _opponentResults._positionText.Text =
            rival > 0f ? FormatPlace(opponentRanking)
            : rival < 0f ? _didNotFinishLocalizedString.Text
            : NoValue;
        _playerWinnerLabelObject.SetActive(playerRanking < opponentRanking);
        _opponentWinnerLabelObject.SetActive(opponentRanking < playerRanking && !_duelRewardHolder.IsUndecided);

        static string FormatPlace(int place) => LocalizationTools.FormatOrdinal(place).Replace("sup>", "sub>");
    }

    public void SetRaceTime()
    {
        _duelRewardHolder!.GetPlayerRaceTime(out float player);
        _duelRewardHolder.GetOpponentRaceTime(out float rival);
        Write(_racerTimeText, player);
        Write(_opponentTimeText, rival);

        void Write(LocalizedRichText text, float time)
        {
            text.Enabled = time <= 0f;
            if (time <= 0f)
                text.SetUniqueId((time < 0f ? _didNotFinishLocalizedString : _pendingLocalizedString).Identifier);
            else
                text.Label!.Text = StringFormattingTools.FormatTime(time, noSign: true);
        }
    }

    /// <summary>Shows the player's sector times, and the gaps in the rival's row.</summary>
    public void SetSectors()
    {
        float player;
        float rival;
        for (int i = 0; i < _sectorLabels.Length; i++)
        {
            _duelRewardHolder!.GetPlayerSectorChrono(i, out player);
            _duelRewardHolder.GetOpponentSectorChrono(i, out rival);
            SetSectorValue(_playerResults._sectorTimes[i], player);
            SetGapValue(_opponentResults._sectorTimes[i], player, rival, changeColor: false);
            Color background = GetSectorBackgroundColor(player, rival);
            _playerResults._sectorBackgrounds[i].Color = background;
            _playerResults._sectorTimes[i].Color = GetSectorColor(background);
        }
        _duelRewardHolder!.GetPlayerRaceTime(out player);
        _duelRewardHolder.GetOpponentRaceTime(out rival);
        SetGapValue(_gapTimeText, player, rival, changeColor: true);
    }

    public void SetSectorValue(Label label, float timeInSeconds) =>
        label.Text = timeInSeconds switch
        {
            0f => _pendingLocalizedString.Text,
            < 0f => _didNotFinishLocalizedString.Text,
            _ => ResultTimes.FormatSector(timeInSeconds),
        };

    public void SetGapValue(Label label, float playerTimeInSeconds, float opponentTimeInSeconds, bool changeColor)
    {
        bool hasRetired = playerTimeInSeconds < 0f || opponentTimeInSeconds < 0f;
        bool haveTimes = playerTimeInSeconds > 0f && opponentTimeInSeconds > 0f;
        label.Enabled = hasRetired || (haveTimes && !Maths.Approximately(playerTimeInSeconds, opponentTimeInSeconds));
        if (!label.Enabled)
            return;
        if (hasRetired)
        {
            label.Text = playerTimeInSeconds < 0f ? NoValue : _didNotFinishLocalizedString.Text;
            return;
        }
        float gap = playerTimeInSeconds - opponentTimeInSeconds;
        if (changeColor)
            label.Color = gap > 0f ? _worseValueColorBackground : _betterValueColorBackground;
        label.Text = ResultTimes.FormatGap(gap);
    }

    /// <summary>Returns the colour for the player's sector compared to the rival's. Equal times count as better.</summary>
    public Color GetSectorBackgroundColor(float playerSector, float opponentSector)
    {
        if (playerSector == 0f)
            return _neutralValueColorBackground;
        if (playerSector < 0f)
            return opponentSector < 0f ? _neutralValueColorBackground : _worseValueColorBackground;
        if (opponentSector == 0f)
            return _neutralValueColorBackground;
        bool isSlower = playerSector > opponentSector && !Maths.Approximately(playerSector, opponentSector);
        return opponentSector > 0f && isSlower ? _worseValueColorBackground : _betterValueColorBackground;
    }

    public Color GetSectorColor(Color backgroundColor) =>
        backgroundColor == _betterValueColorBackground ? _betterValueColor
        : backgroundColor == _worseValueColorBackground ? _worseValueColor
        : _neutralValueColor;

    /// <summary>The row of one driver.</summary>
    [Storable]
    public sealed class ResultsData
    {
        [Authored]
        internal Label _positionText = null!;

        [Authored]
        internal List<Label> _sectorTimes = [];

        [Authored]
        internal List<Image> _sectorBackgrounds = [];
    }
}
