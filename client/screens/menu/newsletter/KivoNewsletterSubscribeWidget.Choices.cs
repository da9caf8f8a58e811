using System.Collections;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.MainMenu.UI;

// The player's country and favourite team.
public sealed partial class KivoNewsletterSubscribeWidget
{
    /// <summary>The list opens at the player's own flag. Loading starts this many flags above it, because these flags are visible first.</summary>
    private const int FlagsBefore = 4;

    [Authored]
    internal DropDown _countryDropDown = null!;

    [Authored]
    internal DropDown _teamDropDown = null!;

    /// <summary>Shown until a country's flag is loaded.</summary>
    [Authored]
    internal Sprite? _flagPlaceHolder;

    private bool _areDropDownOptionInitialize;

    private static string GetSelectedText(DropDown choice) => choice.Options.ElementAtOrDefault(choice.Value)?.Text ?? "";

    private void InitCountryDropDown()
    {
        if (KivoPlayerProfile.Current is not { } player)
        {
            LogError("Kivo player profile is null.");
            return;
        }
        if (DatabaseManager.TryGetInstance is not { } database)
        {
            LogError("Can not initialize country drop down : DatabaseManager has no instance.");
            return;
        }
        if (database.FlagDatabase is not { } flags)
        {
            LogError("Flag Database is null.");
            return;
        }
        if (!_areDropDownOptionInitialize)
        {
            List<ResourceFlag> countries = [.. flags.Flags.OrderBy(static flag => flag.CountryCode, StringComparer.Ordinal)];
            _countryDropDown.Options = [.. countries.Select(flag => new DropDownOption(flag.CountryCode, _flagPlaceHolder))];
            StartRoutine(LoadFlags(countries, Math.Max(countries.FindIndex(flag => flag.CountryCode == player.FlagCountryCode), 0)));
            _areDropDownOptionInitialize = true;
        }
        _countryDropDown.SetWithoutNotify(Math.Max(_countryDropDown.Options.FindIndex(option => option.Text == player.FlagCountryCode), 0));
    }

    /// <summary>Loads one flag per frame.</summary>
    private IEnumerator LoadFlags(List<ResourceFlag> countries, int own)
    {
        for (int i = 0; i < countries.Count; i++)
        {
            int place = (own - FlagsBefore + i + countries.Count * FlagsBefore) % countries.Count;
            if (Resources.Load<Sprite>(countries[place].Path) is { } flag)
                _countryDropDown.SetPicture(place, flag);
            else
                LogError($"{countries[place].CountryCode} not found");
            yield return null;
        }
    }

    private void InitTeamDropDown()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is not { } data)
        {
            LogError("KivoDataCatalog is null.");
            return;
        }
        if (_teamDropDown.Options.Count == 0)
        {
            _teamDropDown.Options = (data.GetCurrentSeasonData()?.Teams.Select(static team => team.Value) ?? [])
                .Where(static team => !team.IsGenericTeam)
                .Select(static team => new DropDownOption(team.Name))
                .ToList();
        }
        _teamDropDown.SetWithoutNotify(0);
        _teamDropDown.RefreshShownValue();
    }

    private static void LogError(string message) => Logger.LogError(nameof(KivoNewsletterSubscribeWidget), message);
}
