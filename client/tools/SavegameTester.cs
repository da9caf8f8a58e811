using Network;
using Zorvik.Common.Player;
using Zorvik.Network;
using Saves = Zorvik.Savegame.Savegame;

/// <summary>For developers: saves or loads the player's career, and tests saving with a sample profile.</summary>
public sealed class SavegameTester : DebugPanel
{
    /// <summary>Path of a sample response of the services with a player's profile.</summary>
    public static string EXAMPLE_PLAYER_PROFILE_PATH => Path.Join(Device.ReadOnlyFolder, "Scripts/Savegame/ExamplePlayerProfile.json");

    private sealed class LoginReader : QuorLoginRestRequest
    {
        public bool Fill(QuorPlayerProfile profile, JSONNode loginData) => SetProfilesFromJSON(profile, loginData);
    }

    public static void SavePlayerProfile()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } profile)
            Saves.SavePlayerProfileData(profile, createPlayerProfile: true);
    }

    public static void LoadPlayerProfile()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } profile)
            Saves.LoadPlayerProfile(profile);
    }

    /// <summary>Loads the sample profile. Returns null if the file doesn't exist.</summary>
    public static JSONNode? LoadExamplePlayerProfile() =>
        File.Exists(EXAMPLE_PLAYER_PROFILE_PATH) ? JSONNode.Parse(File.ReadAllText(EXAMPLE_PLAYER_PROFILE_PATH)) : null;

    /// <summary>Returns whether the sample profile is unchanged after saving and loading. The player's own file isn't touched.</summary>
    public static bool TestIntegrity()
    {
        QuorPlayerProfile before = new();
        QuorPlayerProfile after = new();
        if (LoadExamplePlayerProfile() is not { } example || !new LoginReader().Fill(before, example))
        {
            Logger.LogError(nameof(SavegameTester), $"The example {EXAMPLE_PLAYER_PROFILE_PATH} is missing or can't be read");
            return false;
        }
        // Loading a profile unlocks the zones that need no stars. Without this call, the two profiles would differ.
        before.UnlockAndDiscoverZonesWithNoStarNeeded();
        JSONClass saved = Saves.ToJSON(before);
        Saves.Fill(after, (JSONClass)JSONNode.Parse(saved.ToString())!);
        JSONClass loaded = Saves.ToJSON(after);
        bool isSame = true;
        foreach ((string part, JSONNode? content) in saved)
        {
            bool isPartSame = content?.ToString() == loaded[part]?.ToString();
            Logger.Log(nameof(SavegameTester), $"{part} : {(isPartSame ? "equal" : "different")}");
            isSame &= isPartSame;
        }
        return isSame;
    }

    private protected override void Fill(DeveloperWindow window)
    {
        window.Buttons(("Save", SavePlayerProfile), ("Load", LoadPlayerProfile));
        Label result = null!;
        window.Buttons(
            ("Test integrity", () => result.Text = TestIntegrity() ? "All parts are equal." : "Parts differ: the log names them.")
        );
        result = window.Text("");
    }
}
