namespace Zorvik.Kivo.Race.UI;

/// <summary>One racer in the running order: place, team, name, and how far away he is.</summary>
public sealed class UIPositionPanelItem : Component
{
    /// <summary>In seconds: larger gaps say no more than that, or nothing.</summary>
    private const float MostShownGap = 99f, NoGap = 1000f;
    private const string MAXGAP = "  +99", MINGAP = "  -99", NothingToSay = "   -   ";

    [Authored(Optional = true)] internal Label? _rankText, _tagText, _chronoText;
    [Authored(Optional = true)] internal Image? _teamColorImage, _background, _chronoBackground;
    [Authored(Optional = true)] internal Image? _gamertagBadge;
    [Authored(Optional = true)] internal SceneObject? _penaltyPanel;
    [Authored] internal Color _defaultBackgroundColor = Color.Black, _heroBackgroundColor = Color.White;
    [Authored] internal Color _textDarkColor = Color.White, _textLightColor = Color.White, _gapLoseColor = Color.White, _gapWinColor = Color.White;

    private readonly char[] _rankStr = [' ', ' '], _rivalGapStr = [.. "        "];
    private bool _hasBanner;

    public void InitializeItem(int rank, Color defaultBackgroundColor)
    {
        _defaultBackgroundColor = defaultBackgroundColor;
        WriteRank(rank);
        HighlightChrono(false);
        SetGamertag(null, useGamertag: false);
        SetHero(false);
        ShowPenalty(false);
    }

    /// <summary>Whoever has no place here.</summary>
    public void SetShown(bool isShown) => SceneObject.SetActive(isShown);

    /// <param name="gap">Seconds behind the one that gaps are counted from.</param>
    public void UpdateItem(int rank, Color teamColor, string playerTag, float gap, bool hasPenalty)
    {
        WriteWho(rank, teamColor, playerTag);
        bool wins = gap <= 0f;
        if (_chronoBackground is not null) _chronoBackground.Color = wins ? _gapWinColor : _gapLoseColor;
        if (_chronoText is not null) _chronoText.Color = wins ? _textDarkColor : _textLightColor;
        WriteGap(MathF.Abs(gap), wins ? '-' : '+');
        ShowPenalty(hasPenalty);
    }

    /// <param name="chrono">In a buffer that belongs to the caller.</param>
    public void UpdateItem(int rank, Color teamColor, string playerTag, ReadOnlySpan<char> chrono, bool hasPenalty)
    {
        WriteWho(rank, teamColor, playerTag);
        _chronoText?.SetText(chrono);
        HighlightChrono(chrono.Length > 0);
        ShowPenalty(hasPenalty);
    }

    /// <summary>A ground of its own, for a gap that counts.</summary>
    public void HighlightChrono(bool highlight)
    {
        if (_chronoBackground is not null) _chronoBackground.SetAlpha(highlight ? 1f : 0f);
    }

    /// <summary>Whoever has chosen a banner and a badge has them here too.</summary>
    public void SetGamertag(KivoRacerPilot? pilot, bool useGamertag)
    {
        Sprite? banner = useGamertag ? pilot?.GamertagBannerSprite : null;
        _hasBanner = banner is not null;
        if (_background is not null) _background.OverrideSprite = banner;
        if (_gamertagBadge is null) return;
        _gamertagBadge.Sprite = useGamertag ? pilot?.GamertagBadgeSprite : null;
        _gamertagBadge.Enabled = _gamertagBadge.Sprite is not null;
    }

    /// <summary>The player finds himself at a glance.</summary>
    public void SetHero(bool isHero)
    {
        if (_background is not null)
            _background.Color = _hasBanner ? Color.White : isHero ? _heroBackgroundColor : _defaultBackgroundColor;
        if (_tagText is not null) _tagText.Color = isHero ? _textDarkColor : _textLightColor;
        if (_rankText is not null) _rankText.Color = isHero ? _textDarkColor : _textLightColor;
    }

    private void ShowPenalty(bool isShown)
    {
        if (_penaltyPanel != null) _penaltyPanel!.SetActive(isShown);
    }

    private void WriteWho(int rank, Color teamColor, string playerTag)
    {
        WriteRank(rank);
        if (_teamColorImage is not null) _teamColorImage.Color = teamColor;
        _tagText?.SetText(playerTag.AsSpan());
    }

    private void WriteRank(int rank)
    {
        NoAllocStringHelper.EmptyString(_rankStr);
        NoAllocStringHelper.FormatNumber(_rankStr, rank);
        _rankText?.SetText(_rankStr);
    }

    private void WriteGap(float gap, char sign)
    {
        if (!(gap < NoGap)) _chronoText?.SetText(NothingToSay.AsSpan());
        else if (gap >= MostShownGap) _chronoText?.SetText((sign == '-' ? MINGAP : MAXGAP).AsSpan());
        else
        {
            NoAllocStringHelper.EmptyString(_rivalGapStr);
            int hundredths = (int)(gap * 100f), digits = gap < 10f ? 1 : 2;
            _rivalGapStr[3 - digits] = sign;
            NoAllocStringHelper.FormatDigits(hundredths / 100, _rivalGapStr.AsSpan(4 - digits, digits));
            _rivalGapStr[4] = '.';
            NoAllocStringHelper.FormatDigits(hundredths % 100, _rivalGapStr.AsSpan(5, 2));
            _chronoText?.SetText(_rivalGapStr);
        }
    }
}
