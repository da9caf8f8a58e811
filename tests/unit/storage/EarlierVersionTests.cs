using System.Text;
using Database;
using Microsoft.Data.Sqlite;
using QuorProfile;
using Zorvik.Ai.Settings;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Player;
using Zorvik.Savegame;
using Zorvik.Servers;
using Zorvik.Vehicle;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.Tests.Storage;

/// <summary>
/// Tests with data of version 1.3. Never change these files to make a test pass: players have the same. Games of that version also receive ghosts from
/// this one. They ignore new stored fields, but these change what is written: then only check that the old file can be read.
/// </summary>
public sealed class EarlierVersionTests : StorageTest
{
    [Fact]
    public void GhostIsReadAndWrittenAsInVersion13()
    {
        byte[] stored = Read("ghost");
        Ghost ghost = new GhostSerializer().Deserialize<Ghost>(stored)!;
        Assert.True(ghost.VehicleProfile!.TypedPartProfiles.Count > 0);
        Assert.Equal(stored, DtdTools.Serialize(ghost));
    }

    [Fact]
    public void RunningMissionsAreReadAndWrittenAsInVersion13()
    {
        byte[] stored = Read("missions");
        KivoMissionsProgression progression = DtdTools.Deserialize<KivoMissionsProgression>(stored)!;
        Assert.NotEmpty(progression.CurrentMissions);
        Assert.Equal(stored, DtdTools.Serialize(progression));
    }

    [Theory]
    [InlineData("savegame.json")]
    [InlineData("career.json")]
    public void SavegameOfVersion13LosesNothing(string name)
    {
        byte[] stored = Read(name);
        File.WriteAllBytes(Path.Combine(DataFolder, "savegame.json"), stored);
        Saves.Mount();
        var player = new QuorPlayerProfile();
        Assert.Equal(LoadResult.Success, Saves.LoadPlayerProfile(player));
        AssertContains(Parse(stored), Saves.ToJSON(player));
        // Hosts with this version send the same values.
        Assert.True(new QuorPlayerProfile().SetFromJSON(Parse(stored)["IPlayerProfile"]));
    }

    /// <summary>If the services took tables of version 1.3 for damaged, they would delete all accounts.</summary>
    [Fact]
    public void DatabaseOfVersion13IsNotTakenForDamaged()
    {
        string file = Path.Combine(DataFolder, "backend.db");
        using (var stored = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            stored.Open();
            using SqliteCommand create = stored.CreateCommand();
            create.CommandText = Encoding.UTF8.GetString(Read("backend.sql"));
            create.ExecuteNonQuery();
        }
        using var database = new BackendDatabase(file);
        Assert.Null(new Accounts(database, TimeProvider.System).SignIn("ada", "ada", out _));
        Assert.Null(database.RepairedAt);
    }

    /// <summary>
    /// Newer values are missing in players from hosts with version 1.3, and in everything that players of that version own. The game must not require
    /// them.
    /// </summary>
    [Fact]
    public void PlayerOfVersion13IsReadCompletely()
    {
        const string failure = "A reader requires a value that players of version 1.3 lack. The log names it.";
        KivoLeagueCatalog leagues = DataAsset.Create<KivoLeagueCatalog>();
        leagues.SetConfiguration(new KivoLeagueConfiguration(1));
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(leagues);
        JSONNode stored = Parse(Read("player.json"));
        var player = new KivoPlayerProfile();
        Assert.True(player.SetFromJSON(stored), failure);
        AssertContains(stored["customizationProfile"], player.CustomizationProfile.ToJSONString(ignoreDirty: true));
        AssertContains(
            stored["seasonPassesData"],
            new JSONArray(player.SeasonPassesData.Values.Select(static pass => pass.ToJSONString(true)))
        );
        Assert.Equal(5, player.RndProfile.GenerateOwnedPartsList().Count);
        Assert.Equal(stored["seasonalContentProfiles"]!.Count, player.SeasonalContentProfiles.Count);

        // What the host sends to the player's opponent in a duel.
        var sent = new JSONClass { ["vip"] = false };
        foreach (
            string key in "UID nickname shortName flagCountryCode number helmet gamertagBanner gamertagBadge vehicle ranking rndProfile".Split(
                ' '
            )
        )
            sent[key] = stored[key];
        var opponent = new KivoPublicPlayerProfile();
        Assert.True(opponent.SetFromJSON(sent), failure);
        Assert.NotNull(opponent.RndProfile);
    }

    /// <summary>Version 1.3 only finds classes that are stored with the name of its own assembly.</summary>
    [Theory]
    [InlineData(typeof(DirtyList<int>))]
    [InlineData(typeof(DrivingSettings))]
    [InlineData(typeof(Ghost))]
    public void ClassesAreStoredWithTheAssemblyOfVersion13(Type type)
    {
        new DtdReflectionBinder().DecomposeTypeName(type, out _, out _, out _, out string assembly);
        Assert.Equal("Zorvik.Client", assembly);
    }

    /// <summary>Asserts that everything stored is in the written data, which may also contain newer values.</summary>
    private static void AssertContains(JSONNode? stored, JSONNode? written)
    {
        if (stored is JSONClass members)
            foreach ((string key, JSONNode? value) in members)
                AssertContains(value, written?[key]);
        else if (stored is JSONArray entries)
        {
            Assert.Equal(entries.Count, written.AsArray.Count);
            for (int i = 0; i < entries.Count; i++)
                AssertContains(entries[i], written.AsArray[i]);
        }
        else
            Assert.Equal(stored.AsText, written.AsText);
    }

    private static JSONNode Parse(byte[] json) => JSONNode.Parse(Encoding.UTF8.GetString(json))!;

    private byte[] Read(string name)
    {
        using Stream file = GetType().Assembly.GetManifestResourceStream($"1.3 {name}")!;
        using var content = new MemoryStream();
        file.CopyTo(content);
        return content.ToArray();
    }
}
