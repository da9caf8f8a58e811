using System.Globalization;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>A track with the player's records. A locked track shows the league that unlocks it.</summary>
public sealed class UIProfileRaceStats : Component
{
    private const int None = -1;

    [Authored]
    internal Image? _backGround;

    [Authored]
    internal Image _flag = null!;

    [Authored]
    internal Label _trackName = null!;

    [Authored]
    internal Label _topSpeed = null!;

    [Authored]
    internal Label _topSpeedUnit = null!;

    [Authored]
    internal Label _personalBest = null!;

    /// <summary>Its text contains the placeholder "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedRichText _leagueToUnlock = null!;

    [Authored]
    internal Color _noDataColor = Color.White;

    [Authored]
    internal Color _hasDataColor = Color.Red;

    [Authored]
    internal Color _unlockedColor = Color.White;

    [Authored]
    internal Color _lockedColor = Color.Grey;

    [Authored]
    internal SceneObject _unlockedParent = null!;

    [Authored]
    internal SceneObject _lockedParent = null!;

    private readonly ResourceData _picture = new();

    /// <param name="caller">Runs the routine that loads the picture.</param>
    public void InitTrack(KivoTrack track, int leagueToUnlock, Component caller)
    {
        caller.StartRoutine(_picture.LoadAssetRoutine<Sprite>(track.GetTrackPreviewPath(KivoWeather.None), ShowPicture, null));
        UIHelpers.LoadImage(track.FlagSpritePath, _flag, null, typeof(UIProfileRaceStats));
        _trackName.Text = track.LocationKey?.Text ?? "";

        KivoTrackRecords? records = KivoPlayerStats.ContainsTrackRecords(track.UniqueID)
            ? KivoPlayerStats.GetTrackRecords(track.UniqueID)
            : null;
        SpeedUnit unit = GameTerms.PlayerSpeedUnit;
        UpdateTopSpeed(records is { TopSpeedKMH: > 0 } ? Convert(records.TopSpeedKMH, unit) : null, LocalizationTools.GetSpeedUnit(unit));
        UpdatePersonalBest(records is null ? None : records.LapTimeMS / 1000f);

        bool isLocked = leagueToUnlock < (KivoPlayerStats.GetPlayerRanking()?.LeagueTier ?? 0);
        _lockedParent.SetActive(isLocked);
        _unlockedParent.SetActive(!isLocked);
        _trackName.Color = isLocked ? _lockedColor : _unlockedColor;
        if (isLocked)
            _leagueToUnlock.AddReplacementString("%%leagueTier%%", leagueToUnlock.ToString(CultureInfo.InvariantCulture));
    }

    public void UpdateTopSpeed(string? speed, string unit)
    {
        _topSpeed.Text = speed ?? KivoConstants.NO_SPEED_STRING;
        _topSpeedUnit.Text = unit;
        _topSpeed.Color = _topSpeedUnit.Color = speed is null or KivoConstants.NO_SPEED_STRING ? _noDataColor : _hasDataColor;
    }

    public void UpdateTopSpeed(float speed)
    {
        _topSpeed.Text = speed < 0f ? KivoConstants.NO_SPEED_STRING : speed.ToString(CultureInfo.InvariantCulture);
        _topSpeed.Color = speed < 0f ? _noDataColor : _hasDataColor;
    }

    public void UpdatePersonalBest(float bestTimeInSeconds)
    {
        int minutes = (int)(bestTimeInSeconds / 60f);
        _personalBest.Text =
            bestTimeInSeconds <= 0f ? KivoConstants.NO_TIME_STRING
            : bestTimeInSeconds > KivoConstants.MAX_TIME ? KivoConstants.MAX_TIME_STRING
            : StringFormattingTools.FormatLapTime(minutes, bestTimeInSeconds - minutes * 60f);
        _personalBest.Color = bestTimeInSeconds <= 0f ? _noDataColor : _hasDataColor;
    }

    protected override void OnDestroy() => _picture.Delete();

    private void ShowPicture(Sprite? picture, object? state)
    {
        if (_backGround != null && picture != null)
            _backGround.Sprite = picture;
    }

    private static string Convert(int speedKMH, SpeedUnit unit) =>
        (unit == SpeedUnit.MPH ? (int)MathF.Round(speedKMH * Constants.KmToMile) : speedKMH).ToString(CultureInfo.InvariantCulture);
}
