using System.Globalization;
using Database;
using Social;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using static Social.SocialStatusKeys;

namespace Zorvik.UI;

/// <summary>Shows a player's names, league, level, points and tickets. Their helmet and flag replace the portrait.</summary>
public sealed class KivoSavePanelThumbnail : ISavePanelThumbnail
{
    [Authored]
    internal Image? _saveHelmet;

    [Authored]
    internal Image? _saveFlag;

    [Authored]
    internal Image? _saveTeamColor;

    [Authored]
    internal Label? _savePlayerShortName;

    [Authored]
    internal Label? _savePlayerName;

    [Authored]
    internal Label? _savePlayerNumber;

    [Authored]
    internal Label? _saveLeagueNumber;

    [Authored]
    internal Label? _saveXPLevel;

    [Authored]
    internal Label? _saveXPPoints;

    [Authored]
    internal Label? _saveCupPoints;

    [Authored]
    internal Label? _saveKivoCreditsCount;

    private static KivoDataCatalog? Series => DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();

    public override void SetPortrait(Sprite? sprite) { }

    public override void Display(IPlayerProfile playerProfile)
    {
        var player = (KivoPlayerProfile)playerProfile;
        ShowNames(player.Nickname, player.ShortName, player.Number);
        ShowProgress(
            player.Ranking.LeagueTier,
            (int)player.WalletProfile.XP,
            player.Ranking.CupsPoints,
            (int)player.WalletProfile.KivoTickets
        );
        ShowHelmet(player.Helmet);
        ShowFlag(player.FlagCountryCode);
    }

    public override void Display(QuorSocialStatusUserIdTaken account)
    {
        ShowNames(account.GetString(Nickname_string), account.GetString(Shortname_string), account.GetInt(KivoPlayerNumber_int));
        ShowProgress(
            account.GetInt(LeagueNumber_int),
            account.GetInt(XPPoints_int),
            account.GetInt(CupsPoints_int),
            account.GetInt(KivoCreditsCount_int)
        );
        ShowHelmet(account.GetInt(KivoHelmetID_int));
        ShowFlag(account.GetString(KivoCountryCode_string));
        ShowTeam(account.GetInt(KivoTeamID_int));
    }

    protected override void OnDestroy() => SpriteLoaderHelper.ClearUnrefSprite();

    /// <summary>Shows the player's names. Removes formatting tags, which players could type into their names.</summary>
    private void ShowNames(string name, string shortName, int number)
    {
        Write(_savePlayerName, Label.WithoutTags(name.Length > 0 ? name : KivoPlayerAssets.Defaults?.DefaultNickname ?? ""));
        Write(
            _savePlayerShortName,
            Label.WithoutTags(shortName.Length > 0 ? shortName : KivoPlayerAssets.Defaults?.DefaultShortName ?? "")
        );
        Write(_savePlayerNumber, number.ToString(CultureInfo.InvariantCulture));
    }

    private void ShowProgress(int league, int xp, int cups, int tickets)
    {
        Write(_saveLeagueNumber, league.ToString(CultureInfo.InvariantCulture));
        Write(_saveXPLevel, KivoExperienceHelpers.GetLevelFromXP(xp).ToString(CultureInfo.InvariantCulture));
        Write(_saveXPPoints, xp.ToString(CultureInfo.InvariantCulture));
        Write(_saveCupPoints, cups.ToString(CultureInfo.InvariantCulture));
        Write(_saveKivoCreditsCount, tickets.ToString(CultureInfo.CurrentCulture));
    }

    private void ShowHelmet(int helmetId)
    {
        if (_saveHelmet == null)
            return;
        if (Series?.GetKivoHelmet(helmetId)?.SpritePath is { Length: > 0 } path)
            UIHelpers.LoadImage(path, _saveHelmet, null, GetType());
        else
            Logger.LogWarning(GetType().Name, "Helmet ID not found in catalog.");
    }

    private void ShowFlag(string code)
    {
        if (_saveFlag == null)
            return;
        if (DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagByCountryCode(code) is { } flag)
            UIHelpers.LoadImage(flag.Path, _saveFlag, null, GetType());
        else
            Logger.LogError(GetType().Name, $"Flag for country code {code} not found in flags database.");
    }

    private void ShowTeam(int modelDescription)
    {
        if (_saveTeamColor == null)
            return;
        if (Series?.GetTeamByModelDescUID(modelDescription, KivoPlayerInfoManager.GetSeasonYear()) is not { } team)
        {
            Logger.LogError(GetType().Name, $"Team with model description {modelDescription} not found.");
            return;
        }
        ReadOnlySpan<Graphic?> teamColored = [_saveTeamColor, _savePlayerNumber, _savePlayerShortName];
        foreach (Graphic? colored in teamColored)
            if (colored != null)
                colored.Color = team.MainColor;
    }

    private static void Write(Label? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
