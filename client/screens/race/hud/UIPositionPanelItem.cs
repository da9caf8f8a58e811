namespace Zorvik.Kivo.Race.UI;

/// <summary>A driver in the running order: position, team, name and gap.</summary>
public sealed class UIPositionPanelItem : Component
{
    // In seconds. From MaxShownGap on, the gap is shown as 99. From NoGap on, no gap is shown.
    private const float MaxShownGap = 99f;
    private const float NoGap = 1000f;

    private const string MAXGAP = "  +99";
    private const string MINGAP = "  -99";
    private const string EmptyGapText = "   -   ";

    [Authored]
    internal Label? _rankText;

    [Authored]
    internal Label? _tagText;

    [Authored]
    internal Label? _chronoText;

    [Authored]
    internal Image? _teamColorImage;

    [Authored]
    internal Image? _background;

    [Authored]
    internal Image? _chronoBackground;

    [Authored]
    internal Image? _gamertagBanner;

    [Authored]
    internal Image? _gamertagBadge;

    [Authored]
    internal SceneObject? _penaltyPanel;

    [Authored]
    internal Color _defaultBackgroundColor = Color.Black;

    [Authored]
    internal Color _playerBackgroundColor = Color.White;

    [Authored]
    internal Color _textDarkColor = Color.White;

    [Authored]
    internal Color _textLightColor = Color.White;

    [Authored]
    internal Color _gapLoseColor = Color.White;

    [Authored]
    internal Color _gapWinColor = Color.White;

    private readonly char[] _rankStr = [' ', ' '];
    private readonly char[] _rivalGapStr = [.. "        "];
    private readonly NoAllocStringTool _noAlloc = new();

    public void InitializeItem(int rank, Color defaultBackgroundColor)
    {
        _defaultBackgroundColor = defaultBackgroundColor;
        WriteRank(rank);
        SetDefaultBackGround();
        HidePenalty();
    }

    /// <summary>Shows or hides the row. Rows without a driver are hidden.</summary>
    public void SetShown(bool isShown) => SceneObject.SetActive(isShown);

    /// <param name="chronoValue">Seconds behind the driver whose race time is shown. Negative for drivers who are ahead.</param>
    public void UpdateItem(int rank, Color teamColor, string playerTag, float chronoValue, bool ongoingPenalty)
    {
        WriteDriver(rank, teamColor, playerTag);
        bool wins = chronoValue <= 0f;
        if (_chronoBackground is not null)
            _chronoBackground.Color = wins ? _gapWinColor : _gapLoseColor;
        if (_chronoText is not null)
            _chronoText.Color = wins ? _textDarkColor : _textLightColor;
        WriteGap(MathF.Abs(chronoValue), wins);
        ShowPenalty(ongoingPenalty);
    }

    /// <param name="rank">0 hides the position.</param>
    /// <param name="chrono">The race time as text, or empty to show no time.</param>
    public void UpdateItem(int rank, Color teamColor, string playerTag, ReadOnlySpan<char> chrono, bool ongoingPenalty)
    {
        WriteDriver(rank, teamColor, playerTag);
        _chronoText?.SetText(chrono);
        HighlightChrono(chrono.Length > 0);
        ShowPenalty(ongoingPenalty);
    }

    /// <summary>Shows a text instead of the position and time, because the driver is out or disconnected.</summary>
    public void ShowRetired(string text)
    {
        _rankText?.SetText("".AsSpan());
        if (_chronoBackground is not null)
            _chronoBackground.Color = _gapLoseColor;
        if (_chronoText is not null)
            _chronoText.Color = _textLightColor;
        _chronoText?.SetText(text.AsSpan());
        ShowPenalty(false);
    }

    /// <summary>Shows or hides the background of the gap.</summary>
    public void HighlightChrono(bool highlight)
    {
        if (_chronoBackground is not null)
            _chronoBackground.SetAlpha(highlight ? 1f : 0f);
    }

    /// <summary>Shows the driver's banner and badge, if they have any.</summary>
    public void SetGamertag(KivoRacerPilot? pilot, bool useGamertag)
    {
        Show(_gamertagBanner, useGamertag ? pilot?.GamertagBannerSprite : null);
        Show(_gamertagBadge, useGamertag ? pilot?.GamertagBadgeSprite : null);

        static void Show(Image? image, Sprite? picture)
        {
            if (image is not null)
            {
                image.Sprite = picture;
                image.Enabled = picture is not null;
            }
        }
    }

    /// <summary>Highlights the player's row.</summary>
    public void SetIsPlayer(bool isHero)
    {
        if (_background is not null)
            _background.Color = isHero ? _playerBackgroundColor : _defaultBackgroundColor;
        // Banners are dark and need light text.
        SetDarkText(isHero && _gamertagBanner is not { Enabled: true });
    }

    public void SetDefaultBackGround()
    {
        SetGamertag(null, useGamertag: false);
        HighlightChrono(false);
        SetIsPlayer(false);
    }

    public void HidePenalty() => ShowPenalty(false);

    private void SetDarkText(bool darkText)
    {
        Color color = darkText ? _textDarkColor : _textLightColor;
        if (_tagText is not null)
            _tagText.Color = color;
        if (_rankText is not null)
            _rankText.Color = color;
    }

    private void ShowPenalty(bool ongoingPenalty)
    {
        if (_penaltyPanel != null)
            _penaltyPanel.SetActive(ongoingPenalty);
    }

    private void WriteDriver(int rank, Color teamColor, string playerTag)
    {
        WriteRank(rank);
        if (_teamColorImage is not null)
            _teamColorImage.Color = teamColor;
        _tagText?.SetText(playerTag.AsSpan());
    }

    private void WriteRank(int rank)
    {
        NoAllocStringHelper.EmptyString(_rankStr);
        if (rank > 0)
            NoAllocStringHelper.FormatNumber(_rankStr, rank);
        _rankText?.SetText(_rankStr);
    }

    private void WriteGap(float gap, bool wins)
    {
        if (!(gap < NoGap))
            _chronoText?.SetText(EmptyGapText.AsSpan());
        else if (gap >= MaxShownGap)
            _chronoText?.SetText((wins ? MINGAP : MAXGAP).AsSpan());
        else
        {
            TimeSpan time = StringFormattingTools.ToTime(gap);
            _chronoText?.SetText(
                _noAlloc.FormatUnsignedPartialTimeCounter(_rivalGapStr, wins ? -1f : 1f, time, time.TotalSeconds < 10.0 ? 1 : 2)
            );
        }
    }
}
