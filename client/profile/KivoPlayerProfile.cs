using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The series' driver: name, number, helmet, car and standing.</summary>
public sealed class KivoPlayerProfile : IPlayerProfile
{
    private static readonly string[] _needed =
    [
        Keys.Player.ShortName.Value, Keys.Player.Number.Value, Keys.Player.Helmet.Value, Keys.Player.GamertagBanner.Value,
        Keys.Player.GamertagBadge.Value, Keys.Player.FlagCountryCode.Value, Keys.Player.CreationDate.Value,
        Keys.Player.LastLoginDate.Value, Keys.UID.Value, Keys.Player.Inventory.Value, Keys.Player.ServerMigrationHappened.Value,
        Keys.PlayerStats.AnalyticsProperties.Value,
    ];

    private Listeners<Action<KivoPlayerProfile>> _playerProfileUpdatedEvent;

    /// <summary>Raised whenever the server has told the whole player anew.</summary>
    public event Action<KivoPlayerProfile> PlayerProfileUpdatedEvent
    {
        add => _playerProfileUpdatedEvent.Add(value);
        remove => _playerProfileUpdatedEvent.Remove(value);
    }

    /// <summary>Three letters.</summary>
    public string ShortName { get; set; } = "";

    // Who hasn't chosen a name yet is called something all the same.
    public string ShownNickname => Nickname.Length > 0 ? Nickname : Defaults?.DefaultNickname ?? "";
    public string ShownShortName => ShortName.Length > 0 ? ShortName : Defaults?.DefaultShortName ?? "";

    // -1 means none.
    public int Number { get; set; } = -1;
    public int Helmet { get; set; } = -1;
    public int GamerTagBannerUID { get; private set; } = -1;
    public int GamerTagBadgeUID { get; private set; } = -1;

    public KivoPlayerCar Car { get; } = new();
    public KivoPlayerRanking Ranking { get; } = new();
    public override ISettingsProfile SettingsProfile { get; } = new KivoSettingsProfile();

    /// <summary>Null while the player has researched nothing.</summary>
    public IRnDProfile? RndProfile { get; internal set; }

    /// <summary>The series keeps what players own in another form.</summary>
    public override InventoryProfile InventoryProfile =>
        throw new NotSupportedException("The series' player has no inventory of the earlier kind");

    public override void Clear(bool clearLogin)
    {
        base.Clear(clearLogin);
        if (clearLogin) AuthLogin = _AuthPassword = GetAuthLoginFromFile();
        Number = -1;
        ShortName = "";
        Car.Clear();
        Ranking.Clear();
    }

    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        try
        {
            base.SetFromJSON(playerJSON);
            if (playerJSON is null || !Array.TrueForAll(_needed, playerJSON.HasKey)) return false;
            if (!Car.SetFromJSON(playerJSON) || !Ranking.SetFromJSON(playerJSON) || !WalletProfile.SetFromJSON(playerJSON)) return false;
            ShortName = playerJSON[Keys.Player.ShortName.Value].AsText;
            Number = playerJSON[Keys.Player.Number.Value].AsInt;
            Helmet = playerJSON[Keys.Player.Helmet.Value].AsInt;
            GamerTagBannerUID = playerJSON[Keys.Player.GamertagBanner.Value].AsInt;
            GamerTagBadgeUID = playerJSON[Keys.Player.GamertagBadge.Value].AsInt;
            // Servers that know no flag yet leave the one that was chosen here.
            if (playerJSON[Keys.Player.FlagCountryCode.Value].AsText is { Length: > 0 } flag) FlagCountryCode = flag;
            _CreationDate = GSExtensions.GetDate(playerJSON, Keys.Player.CreationDate.Value);
            _LastLoginDate = GSExtensions.GetDate(playerJSON, Keys.Player.LastLoginDate.Value);
            ServerUID = playerJSON[Keys.UID.Value].AsText;
            if (playerJSON.HasKey(Keys.Player.Stats.Value)) KivoPlayerStats.SetFromJSON(playerJSON);

            // Who was never asked has not agreed.
            JSONNode? analytics = playerJSON[Keys.PlayerStats.AnalyticsProperties.Value];
            AnalyticsEnabled = analytics?[Keys.PlayerStats.AnalyticsEnabled.Value].AsBool ?? false;
            AnalyticsDenied = analytics?[Keys.PlayerStats.AnalyticsDenied.Value].AsBool ?? false;
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(KivoPlayerProfile),
                $"Unable to parse Kivo Player Profile:\n- Message: {error.Message}\n- Source: {error.Source}\n- Stack:\n{error.StackTrace}");
            return false;
        }
        _playerProfileUpdatedEvent.Alive?.Invoke(this);
        return true;
    }

    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => throw KeptByBackend();

    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => throw KeptByBackend();

    private static NotSupportedException KeptByBackend() => new("The series' player is kept by the backend");

    private static KivoPlayerProfileSettingsDescription? Defaults =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings;
}
