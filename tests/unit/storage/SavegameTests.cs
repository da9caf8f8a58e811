/*
 * Tests saving and loading through the Savegame class, mostly by looking at the files it leaves in
 * the data folder. The constructor mounts the savegame target, without which loading answers
 * NotMounted, and records the begin and end of saves in _events. Saves that follow each other
 * closely are postponed, so tests step the game time past the interval, or stop the game loop,
 * before they look for the result. One test starts real child processes through KilledSaver and
 * kills them, to show that a save on the disk is complete.
 */
using System.Diagnostics;
using Zorvik.Network;
using Zorvik.Savegame;
using Zorvik.Savegame.Internal;
using Zorvik.Tests.Net;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.Tests.Storage;

public sealed class SavegameTests : StorageTest
{
    private readonly List<string> _events = [];

    public SavegameTests()
    {
        Saves.Mount();
        // Adding the same handler twice counts once: the career test below sees a single begin and
        // end for its save.
        for (int i = 0; i < 2; i++)
        {
            Saves.OnSaveBegin += Begin;
            Saves.OnSaveEnd += End;
        }
    }

    private void Begin() => _events.Add("begin");

    private void End() => _events.Add("end");

    private sealed class Offers : ISavableRoot
    {
        public SaveType SaveType => SaveType.ShopOffers;
        public int Count { get; set; } = 3;

        public JSONNode SaveToJSON(Saves.Param? param) => new JSONClass { ["count"] = Count };

        public bool LoadFromJSON(JSONNode? json, Saves.Param? param)
        {
            // Null gives -1, while a node without "count" gives 0, so a test can tell which of
            // them was passed.
            Count = json?["count"].AsInt ?? -1;
            return true;
        }
    }

    [Fact]
    public void KilledGameLeavesACompleteSave()
    {
        var random = new Random(7);
        int killedInside = 0;
        TimeSpan life = TimeSpan.Zero;
        for (int kill = 0; kill < 30; kill++)
        {
            using Process game = KilledSaver.Start(DataFolder);
            // Reading one line blocks until the child has begun its first save, so the time to
            // start the process isn't part of the measurement.
            var said = new List<string> { game.StandardOutput.ReadLine()! };
            long start = Stopwatch.GetTimestamp();
            // The test measures how long the first game takes for three saves, and kills each later game within that time.
            while (kill == 0 && said.Count < 6)
                said.Add(game.StandardOutput.ReadLine()!);
            if (kill == 0)
                life = Stopwatch.GetElapsedTime(start);
            else
            {
                // The random point is spread evenly over the time of three saves. Spinning meets
                // it more precisely than a sleep would.
                TimeSpan end = life * random.NextDouble();
                while (Stopwatch.GetElapsedTime(start) < end)
                    Thread.SpinWait(100);
            }
            game.Kill();
            // Once the process has ended, it can neither write nor hold a file open while the save
            // is checked.
            game.WaitForExit();
            // The last line may be incomplete.
            said.AddRange(game.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries));
            // A number cut short, such as 1 instead of 12, is smaller than the one before it, so
            // Max passes over it.
            int begun = said.Where(text => text.StartsWith("begin ")).Max(text => int.Parse(text[6..]));
            // The child continues from the number of the last save. If it said only "begin 7",
            // save 6 counts as the last one ended.
            int ended = said.Where(text => text.StartsWith("end ")).Select(text => int.Parse(text[4..])).DefaultIfEmpty(begun - 1).Max();
            if (ended < begun)
                killedInside++;

            // A finished save must not be lost, while an interrupted one may have arrived or not.
            // After "begin 7", "end 7" and "begin 8", both 7 and 8 are correct. A torn save reads
            // as -1 and fails. A missing file is accepted only if no save has ended yet.
            LoadResult result = Saves.LoadMissionsProgression(out byte[]? save);
            if (result == LoadResult.Success)
                Assert.InRange(KilledSaver.ReadNumber(save!), ended, begun);
            else
                Assert.Equal((LoadResult.NoFile, 0), (result, ended));
        }
        // If too few kills fell inside a save, the test would prove little, so at least 8 of the
        // 30 must.
        Assert.InRange(killedInside, 8, 30);

        // Half-written files stay until a later launch finds that they are old.
        foreach (string leftover in Directory.GetFiles(DataFolder, "*.new"))
            File.SetLastWriteTimeUtc(leftover, DateTime.UtcNow.AddDays(-1));
        // Mounting removes the leftovers that were made a day old above.
        Saves.Mount();
        Assert.Equal(["missions"], Directory.GetFiles(DataFolder).Select(Path.GetFileName));
    }

    [Fact]
    public void PostponedSavesAreWrittenOnceAfterTheInterval()
    {
        var saved = new List<string>();
        SaveResult answer = SaveResult.Success;
        // The callback uses the postponer itself, so the variable must be assigned before the
        // lambda can capture it.
        SavegamePostponer<string> postponer = null!;
        postponer = new(10f, (data, createData) =>
        {
            saved.Add(data == "inner" ? data : $"{data} {createData}");
            // This save is requested while another one is running, and must not be lost.
            if (data == "b")
                postponer.HandlePostponing("inner", false, false);
            return answer;
        });
        // Nothing is waiting yet, so this saves nothing.
        postponer.Save(false);
        postponer.HandlePostponing("a", false, false);
        // The first request is written at once and reports createData as true, although false was
        // passed. Requests written at the end of the interval report false.
        Assert.Equal(["a True"], saved);
        StepSeconds(3f);
        // Only the newest waiting data is kept, so "b" replaces this.
        postponer.HandlePostponing("lost", false, false);
        postponer.HandlePostponing("b", false, false);
        StepSeconds(6.5f);
        // 9.5 seconds have passed since "a", so the interval of 10 still holds "b" back. The next
        // step reaches 11 seconds.
        Assert.Single(saved);
        StepSeconds(1.5f);
        Assert.Equal(["a True", "b False", "inner"], saved);

        // The disk is full for a while.
        saved.Clear();
        answer = SaveResult.Error;
        // This is tried at once and fails. The data is kept and written when the interval ends,
        // this time with createData false.
        postponer.HandlePostponing("c", createData: true, false);
        ExpectError("Saving has failed : Error");
        answer = SaveResult.Success;
        StepSeconds(10.5f);
        Assert.Equal(["c True", "c False"], saved);
        // After the successful retry nothing is waiting, so no third write of "c" follows.
        StepSeconds(30f);
        // Ignoring the lapse writes "d" immediately. The next request has to wait, and
        // CleanPostponedProfile drops it before its time comes.
        postponer.HandlePostponing("d", false, ignoreAccessLapse: true);
        postponer.HandlePostponing("e", false, false);
        postponer.CleanPostponedProfile();
        StepSeconds(30f);
        Assert.Equal(["c True", "c False", "d True"], saved);
    }

    /// <summary>A new profile is saved immediately. Later changes are saved at the end of the interval.</summary>
    [Fact]
    public void CareerChangesAreSavedWhenTheSaveIntervalEnds()
    {
        var profile = new QuorPlayerProfile { AuthLogin = "me" };
        // NoFile is the answer for a new player, but the load also signs the profile in and
        // creates its file, without raising the save events.
        Assert.Equal(LoadResult.NoFile, Saves.LoadPlayerProfile(profile));
        Assert.True(profile.IsSigned() && Saves.HasPlayerProfileFile());
        Assert.Empty(_events);
        profile.LastSelectedVehicleId = 9;
        Saves.SavePlayerProfile(profile, createPlayerProfile: false, ignoreDirty: false, ignoreAccessLapse: false);
        // The change is only waiting so far, so the profile stays dirty until the interval ends.
        Assert.True(profile.IsProfileDirty());
        StepSeconds(10.5f);
        Assert.False(profile.IsProfileDirty());
        Assert.Equal(["begin", "end"], _events);
        var loaded = new QuorPlayerProfile();
        Assert.Equal(LoadResult.Success, Saves.LoadPlayerProfile(loaded));
        Assert.Equal(("me", 9), (loaded.AuthLogin, loaded.LastSelectedVehicleId));
    }

    /// <summary>Two players share the machine, and each finds their own progress.</summary>
    [Fact]
    public void CareersOfTwoPlayersAreStoredSeparately()
    {
        (string Name, int Car, LoadResult Expected)[] cases =
        [
            ("me", 3, LoadResult.NoFile),
            ("you/..", 4, LoadResult.NoFile),
            ("me", 5, LoadResult.Success),
            ("you/..", 6, LoadResult.Success),
            ("me", 7, LoadResult.Success),
        ];
        foreach ((string name, int car, LoadResult expected) in cases)
        {
            // Used as part of a path, "you/.." would lead to another folder.
            var profile = new QuorPlayerProfile { AuthLogin = name };
            Assert.Equal(expected, Saves.LoadPlayerProfile(profile));
            // A player returns two cases later with a car number higher by 2. The third case, with
            // car 5, must therefore load the 3 saved by the first.
            if (expected == LoadResult.Success)
                Assert.Equal((name, car - 2), (profile.AuthLogin, profile.LastSelectedVehicleId));
            profile.LastSelectedVehicleId = car;
            Saves.SavePlayerProfile(profile, createPlayerProfile: true, ignoreDirty: true, ignoreAccessLapse: true);
            // The writer may escape a slash as "\/", so this is undone before the name is
            // searched.
            Assert.Contains($"\"{name}\"", File.ReadAllText(PathOf("savegame.json")).Replace("\\/", "/"));
        }
    }

    [Fact]
    public void DamagedSaveIsRenamedAndNeverOverwritten()
    {
        var profile = new QuorPlayerProfile { AuthLogin = "me", LastSelectedVehicleId = 3 };
        for (int copy = 0; copy < 2; copy++)
        {
            File.WriteAllText(PathOf("savegame.json"), $"{{torn {copy}");
            // The load fails, but the profile keeps its login. Its state becomes FailSigned, and
            // the broken file is moved aside.
            Assert.Equal(LoadResult.Error, Saves.LoadPlayerProfile(profile));
            Assert.Equal(("me", SigninState.FailSigned), (profile.AuthLogin, profile._State));
        }
        Assert.Equal("{torn 0", File.ReadAllText(PathOf("savegame.json.damaged")));
        // From the second copy on, a number is added to the name, so earlier damaged files
        // survive.
        Assert.Equal("{torn 1", File.ReadAllText(PathOf("savegame.json.damaged2")));
        Assert.Equal(2, Warnings.Count);

        // The next save doesn't overwrite an unreadable file, but renames it first.
        Directory.CreateDirectory(PathOf("missions"));
        File.WriteAllText(PathOf("savegame.json"), "{}");
        // The content is valid JSON this time. The load fails because the open handle shares the
        // file with nobody.
        using (File.Open(PathOf("savegame.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal(LoadResult.Error, Saves.LoadPlayerProfile(profile));
        ExpectError("\"savegame\" can't be loaded");
        Saves.SavePlayerProfile(profile, createPlayerProfile: true, ignoreDirty: true, ignoreAccessLapse: true);
        Assert.Equal("{}", File.ReadAllText(PathOf("savegame.json.damaged3")));

        // A folder stands where the file should be.
        Saves.SaveMissionsProgression([1, 2], ignoreAccessLapse: false);
        // Two errors are logged: the failure itself and the notice of another try.
        ExpectError("\"missions\" can't be saved");
        ExpectError("It will be tried again");
        Directory.Delete(PathOf("missions"));
        // The data is still held in memory, so the retry succeeds once the folder is gone.
        StepSeconds(15.5f);
        Assert.Equal([1, 2], File.ReadAllBytes(PathOf("missions")));
    }

    [Fact]
    public void PendingSavesAreWrittenWhenTheGameEnds()
    {
        var random = new Random(3);
        byte[] ghost = new byte[90_000];
        // Random bytes hardly compress, so the ghost stays close to its full size and takes real
        // work to write.
        random.NextBytes(ghost);
        Saves.SaveMissionsProgression([1], false);
        Saves.SaveMissionsProgression([2], false);
        Saves.SaveGhost(ghost, 12, 3);
        // The second missions save is still waiting for its interval and the ghost may still be in
        // progress. Stopping must finish both.
        GameLoop.Stop();
        Assert.Equal([2], File.ReadAllBytes(PathOf("missions")));
        Assert.Equal(ghost, Gzip.Decompress(File.ReadAllBytes(PathOf("ghosts/12/ghost-12-3"))));

        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
        // The restarted game has no mounted target, so the existing file can't be read until Mount
        // is called.
        Assert.Equal(LoadResult.NotMounted, Saves.LoadMissionsProgression(out byte[]? missions));
        ExpectError("Savegame target has not been mounted.");
        Saves.Mount();
        Assert.Equal(LoadResult.Success, Saves.LoadMissionsProgression(out missions));
        Assert.Equal([2], missions);
        Assert.True(Saves.HasMissionsProgressionFile());
        Saves.ClearMissionsProgression();
        Assert.False(Saves.HasMissionsProgressionFile());
    }

    [Fact]
    public void GhostsAreCompressedAndTooLargeOnesNotSaved()
    {
        var random = new Random(3);
        byte[] large = new byte[92_200];
        // Gzip can't shrink random data, so 92200 bytes stay above the size limit, while the 90000
        // bytes of the previous test fit.
        random.NextBytes(large);
        Saves.SaveGhost(large, 1, 1);
        Saves.SaveGhost([1, 2, 3], -1, 2);
        // The ghost that is too large raises begin and end too, so four events are awaited.
        Await(() => _events.Count >= 4, pause: 1);
        // The two saves may overlap, so the order of the events can vary.
        Assert.Equal(["begin", "begin", "end", "end"], _events.Order());
        Assert.Equal(LoadResult.NoFile, Saves.LoadGhost(out byte[]? ghost, 1, 1));
        Assert.Equal(LoadResult.Success, Saves.LoadGhost(out ghost, -1, 2));
        Assert.Equal([1, 2, 3], ghost);

        File.WriteAllBytes(PathOf("ghosts/-1/ghost--1-2"), [9, 9]);
        // Data that isn't gzip is returned as it is with Success, and only the logged error tells
        // the difference.
        Assert.Equal(LoadResult.Success, Saves.LoadGhost(out ghost, -1, 2));
        ExpectError("Exception while decompressing ghost");
        Assert.Equal([9, 9], ghost);
    }

    [Fact]
    public void SaveTypesHaveTheirOwnFiles()
    {
        var offers = new Offers();
        Assert.Equal(SaveResult.Success, Saves.Save(offers));
        // The file name is the name of the save type with its first letter in lower case. DLCs
        // therefore becomes "dLCs", which differs from the "dlcs.json" used for claimed DLCs
        // below.
        Assert.Equal("""{"count":3}""", File.ReadAllText(PathOf("shopOffers.json")));
        offers.Count = 0;
        Assert.Equal(LoadResult.Success, Saves.Load(offers));
        Assert.Equal(3, offers.Count);
        Saves.ClearSave(SaveType.ShopOffers);
        Assert.Equal(LoadResult.NoFile, Saves.Load(offers));
        // The count went from 3 to 0 and not to -1, so Load passed an empty node, not null. It
        // also left a file behind, although it answered NoFile.
        Assert.True(offers.Count == 0 && Saves.HasSaveFile(SaveType.ShopOffers));
        Assert.Equal("dLCs", Saves.GetFilename(SaveType.DLCs));

        Assert.Equal(LoadResult.NoFile, Saves.LoadClaimedDlcs(out JSONClass? claimed));
        Assert.Empty(claimed!);
        Assert.Equal("{}", File.ReadAllText(PathOf("dlcs.json")));
        Assert.Equal(SaveResult.Success, Saves.SaveCarSnapshot([7], 40));
        Assert.True(File.Exists(PathOf("carsnapshots/snapshot-40.png")) && Saves.DoesSnapshotExist(40));

        // A path out of the folder gives an error result and a log entry, not an exception.
        Assert.Equal(SaveResult.Error, Saves.SaveJSON([], "../outside"));
        ExpectError("lies outside the saved files");
    }

    private sealed class Reward : ISavable
    {
        public int Amount;

        public JSONNode SaveToJSON(Saves.Param? param) => new JSONClass { ["amount"] = Amount };

        public bool LoadFromJSON(JSONNode? json, Saves.Param? param)
        {
            Amount = json?["amount"].AsInt ?? 0;
            return true;
        }
    }

    [Fact]
    public void SavegameSectionsAreFoundByTheTypeOfTheirObject()
    {
        var reward = new Reward { Amount = 3 };
        // The section is named after the static type of the argument: Reward here, but ISavable in
        // the next call, although the object is the same.
        JSONClass save = Saves.SaveObjectToJSON([], reward);
        Saves.SaveObjectToJSON<ISavable>(save, reward, optionalRootKey: "one");
        // A blank root key counts as none, so the array goes to "Reward" itself. That key exists
        // already, which is logged, and its content is replaced.
        Saves.SaveArrayToJSON(save, [reward, reward], optionalRootKey: " ");
        ExpectError("JSON already contains the following key : Reward");
        Assert.Equal("""{"Reward":[{"amount":3},{"amount":3}],"ISavable":{"one":{"amount":3}}}""", save.ToString());

        save = (JSONClass)JSONNode.Parse("""{"Reward":{"amount":5},"ISavable":{"amount":4}}""")!;
        Saves.LoadFromJSON(save, reward);
        Assert.Equal(5, reward.Amount);
        Saves.LoadFromJSON<ISavable>(save, reward);
        Assert.Equal(4, reward.Amount);
        // With no section of this type the factory must not be called, or it would throw.
        Saves.LoadListFromJSON(save, new List<string>(), _ => throw new InvalidOperationException("there is no such section"));

        JSONArray array = SavegameHelpers.ListToJSON<Reward>([new() { Amount = 1 }, new() { Amount = 2 }]);
        Assert.Equal([1, 2], SavegameHelpers.JSONToList<Reward>(array).Select(item => item.Amount));
        // A JSON object where an array is expected gives an empty list.
        Assert.Empty(SavegameHelpers.JSONToList<Reward>(save));
        // This overload fills the existing objects in order. The array has two entries for one
        // object, and the second is ignored.
        SavegameHelpers.JSONToList([reward], array);
        Assert.Equal(1, reward.Amount);
    }

    [Fact]
    public void StoredPrefsAreWrittenToTheirFileOnlyOnSave()
    {
        File.WriteAllText(PathOf("storedprefs.json"), """{"old":"1"}""");
        Saves.Unmount();
        // Without a target the helper can't read its file, which is logged. The value set below is
        // still kept in memory and is written after mounting.
        var prefs = new StoredPrefsHelper_savegame();
        prefs.SetFloat("speed", 1.5f);
        ExpectError("not been mounted");
        ExpectError("not been mounted");
        ExpectError("not been mounted");
        Saves.Mount();
        prefs.SetBool("isOn", true);
        Assert.True(prefs.TryGetFloat("speed", out float speed) && speed == 1.5f);
        prefs.Save();
        // The existing key "old" survives, because the stored content is merged with the new
        // values. All values are stored as strings.
        Assert.Equal("""{"old":"1","speed":"1.5","isOn":"True"}""", File.ReadAllText(PathOf("storedprefs.json")));

        prefs = new StoredPrefsHelper_savegame();
        // The value is the same as the stored one, so nothing has changed, and Save doesn't bring
        // back the deleted file.
        prefs.SetBool("isOn", true);
        File.Delete(PathOf("storedprefs.json"));
        prefs.Save();
        Assert.False(File.Exists(PathOf("storedprefs.json")));
        // Deleting a key is a change, so the next Save writes the whole file again, including
        // "isOn".
        prefs.DeleteKey("speed");
        prefs.Save();
        prefs = new StoredPrefsHelper_savegame();
        Assert.True(prefs.TryGetBool("isOn", out bool isOn) && isOn && !prefs.HasKey("speed"));
        // ResetAll writes the empty file itself, without a call of Save.
        prefs.ResetAll();
        Assert.Equal("{}", File.ReadAllText(PathOf("storedprefs.json")));
    }
}
