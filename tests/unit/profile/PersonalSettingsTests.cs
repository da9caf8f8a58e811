/*
 * Checks which language a player starts with on a host they have not visited before. PlayIn leaves
 * a language behind in one folder, and LanguageIn then lets PersonalSettings copy into a new
 * folder and reads the language back from there.
 */
using Zorvik.Kivo.Player;
using Zorvik.Localization;

namespace Zorvik.Tests.Profile;

public sealed class PersonalSettingsTests : EngineTest
{
    private string Home => Path.Combine(DataFolder, "home");

    [Fact]
    public void PlayerKeepsPersonalSettingsWhenJoiningANewHost()
    {
        PlayIn(Host("first"), "ita");
        PlayIn(Host("last"), "ger");
        // Sets the folder back by a day, so that "last" is clearly the more recently used host and
        // its "ger" wins.
        Directory.SetLastWriteTimeUtc(Host("first"), DateTime.UtcNow.AddDays(-1));
        Assert.Equal("ger", LanguageIn(Host("new")));

        // The settings of the player's own game take precedence over settings from other hosts.
        PlayIn(Home, "fra");
        PlayIn(Host("last"), "spa");
        Assert.Equal("fra", LanguageIn(Host("newer")));
    }

    private string Host(string name) => Path.Combine(Home, PersonalSettings.JoinedFolder, name);

    private static void PlayIn(string folder, string language)
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = folder });
        Preferences.SetText(LanguageManager.LANGUAGE_KEY, language);
        GameLoop.Stop();
    }

    private static string LanguageIn(string folder)
    {
        PersonalSettings.CopyToJoinedFolder(folder);
        GameLoop.Start(new GameOptions { DataFolder = folder });
        string language = Preferences.GetText(LanguageManager.LANGUAGE_KEY);
        GameLoop.Stop();
        return language;
    }
}
