using System.Text;
using QuorProfile;
using Zorvik.Ai.Settings;
using Zorvik.Common;
using Zorvik.Kivo.Missions;
using Zorvik.Savegame;
using Zorvik.Vehicle;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.Tests.Storage;

/// <summary>Tests with files that version 1.3.0 has written. Games of that version also receive ghosts from this one.</summary>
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

    [Fact]
    public void SavegameIsReadAndWrittenAsInVersion13()
    {
        byte[] stored = Read("savegame.json");
        File.WriteAllBytes(Path.Combine(DataFolder, "savegame.json"), stored);
        Saves.Mount();
        var player = new QuorPlayerProfile();
        Assert.Equal(LoadResult.Success, Saves.LoadPlayerProfile(player));
        Assert.True(player.Vehicles.Count > 0);
        Assert.Equal(Encoding.UTF8.GetString(stored), $"{Saves.ToJSON(player)}");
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

    private byte[] Read(string name)
    {
        using Stream file = GetType().Assembly.GetManifestResourceStream($"1.3 {name}")!;
        using var content = new MemoryStream();
        file.CopyTo(content);
        return content.ToArray();
    }
}
