/*
 * Runs the file service and the file manager against a local test server, covering unique ids,
 * uploads, downloads, deletions, version checks and public files. The constructor prepares a
 * version map that knows one track, and each networked test calls Start to point the client at the
 * server. A test then issues one request at a time and calls Wait, which steps the game until the
 * callback has added a line to the shared results list. Replies come either from a real file store
 * or from a canned answer, so both good and broken responses are covered.
 */
using Network;
using Zorvik.Network;
using Zorvik.Servers;
using static IFileCategory;

namespace Zorvik.Tests.Net;

public sealed class FileServiceTests : NetTest
{
    private readonly GameFiles _server;
    private readonly FileManager _files;
    private readonly VersionedFilesMap _map = DataAsset.Create<VersionedFilesMap>();
    private readonly List<string> _results = [];

    public FileServiceTests()
    {
        _server = new GameFiles(Path.Combine(DataFolder, "server"));
        // This entry starts out dirty, so a test can tell whether a download really marked it
        // clean.
        _map.TryRegisterFile("thornwick", 5, "3", KivoTrack, IFileDirtyStatus.Dirty);
        _files = new SceneObject("Files").AddComponent<FileManager>();
        _files._standaloneVersionedFiles = _map;
        _files.PerformFileManagerNetworkInitialization(1, serverCheck: false);
        Manager.CreateService<QuorFileManagerService>();
        // The content of a ghost, at its web address.
        Services.Add("/public/ghost", _ => new ServiceReply([1, 2, 3]));
    }

    private QuorFileManagerService Service => Manager.GetService<QuorFileManagerService>()!;

    private FileProcessAsyncCallback RecordResult =>
        new((file, isSuccess, isNew, _, _) => _results.Add($"{file?.Name} {isSuccess} {isNew}"));

    private void Start()
    {
        Client.BaseEndPoint = Root;
        Manager._uniqueIdServerApiUrl = Root;
    }

    private void Wait()
    {
        // The count is taken here, so Wait must directly follow the request. A callback that had
        // already run would not be counted, and the wait would go on for another one.
        int count = _results.Count;
        StepUntil(() => _results.Count > count);
        Assert.Empty(Service.PendingRequests);
    }

    [Fact]
    public void FilesAreUploadedDownloadedAndDeleted()
    {
        new GameFilesService(_server, takesChanges: true).AddTo(Services);
        Start();
        var race = new IFile
        {
            Name = "race",
            Category = KivoRace,
            TextContent = "laps\r\n--x",
        };
        Service.PerformGetFileUniqueId(race, RecordResult);
        Wait();
        ExpectError("already used \"unique\" id");
        // With id 9 in use on the server, the next id it gives out is 10. The file is then
        // registered as dirty, because its content has not been uploaded yet.
        _server.Change(9, "old", (int)KivoRace, [1]);
        Service.PerformGetFileUniqueId(race, RecordResult);
        Wait();
        Assert.Equal((10, IFileDirtyStatus.Dirty), (race.UniqueId, _map.GetDirtyStatus("race")));
        Service.PerformFileUpload(race, true, true, RecordResult);
        Wait();
        // The server counts its changes: "old" was the first and this upload is the second. The
        // deletion below is the third, which moves the client's version to 3.
        Assert.Equal("2", race.Version);
        Assert.Equal(2, _map.ClientDatabaseVersion);
        Assert.Equal(IFileDirtyStatus.Clean, _map.GetDirtyStatus("race"));

        List<UpdatedFile> changes = [];
        // A client at version 1 already knows "old" and is told only of "race". A client at
        // version 2 has nothing to fetch, which is reported as no update and version 0.
        foreach (int gameVersion in new[] { 1, 2 })
        {
            Service.PerformCheckFilesVersion(
                (isSuccess, hasUpdate, version, files) =>
                {
                    _results.Add($"{isSuccess} {hasUpdate} {version}");
                    changes.AddRange(files);
                },
                gameVersion
            );
            Wait();
        }
        Assert.Equal(["True True 2", "True False 0"], _results[^2..]);
        Assert.Equal([new UpdatedFile("race", 10, KivoRace, false)], changes);

        // Only the names are given, so the id, category and content checked below must come from
        // the response.
        IFile[] copies = [new() { Name = "old" }, new() { Name = "race" }];
        Service.PerformFilesDownload(copies, false, true, new((_, isSuccess, _, _, _) => _results.Add($"{isSuccess}")));
        Wait();
        Service.PerformFileDownload(new IFile { Name = "race" }, false, true, RecordResult);
        Wait();
        Assert.Equal(["True", "race True True"], _results[^2..]);
        Assert.Equal("laps\r\n--x", copies[1].TextContent);
        Assert.Equal(10, copies[1].UniqueId);
        Assert.Equal(KivoRace, copies[1].Category);

        Service.PerformFileDelete("race", 10, KivoRace, RecordResult);
        Wait();
        Assert.Equal((" True False", 3), (_results[^1], _map.ClientDatabaseVersion));
        Service.PerformFileDownload(new IFile { Name = "race" }, false, true, RecordResult);
        Wait();
        ExpectError(" : 404 : ");
        Assert.Equal("race False True", _results[^1]);
    }

    /// <summary>A folder is in the file's place.</summary>
    [Fact]
    public void FailedChangeOfGameDataLeavesNoTemporaryFile()
    {
        string folder = Path.Combine(DataFolder, "server");
        // The store keeps a file under its id, so a folder named 9 blocks the write for id 9.
        Directory.CreateDirectory(Path.Combine(folder, "9"));
        // The type of the failure depends on the platform. Both IOException and
        // UnauthorizedAccessException derive from SystemException, so either one passes.
        Assert.ThrowsAny<SystemException>(() => _server.Change(9, "race", (int)KivoRace, [1]));
        // GetFiles does not list folders, so the blocking folder itself does not count.
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Fact]
    public void MissingPublicFileLogsNoError()
    {
        Start();
        var ghost = new IFile { Name = "Ghosts/friend", Category = CarGhost };
        _files.Network.DownloadPublicFilesAsync($"{Root}/public/ghost", ghost, false, true, true, RecordResult);
        Wait();
        Assert.Equal([1, 2, 3], ghost.BytesContent);
        // The slash in the name becomes a subfolder on disk.
        Assert.True(File.Exists(Path.Combine(DataFolder, "VersionedFiles", "Ghosts", "friend.nfi")));
        // The server has nothing at this address. The callback reports a failure, but unlike for
        // the refused address below, no error is expected in the log.
        _files.Network.DownloadPublicFilesAsync($"{Root}/public/none", ghost, false, true, false, RecordResult);
        Wait();
        Assert.Equal(["Ghosts/friend True True", "Ghosts/friend False True"], _results);
        Assert.False(_files.IsFilePresent("Ghosts/friend", false, false));

        // Files of this machine are never read.
        _files.Network.DownloadPublicFilesAsync("file:///etc/hostname", ghost, false, false, true, RecordResult);
        Wait();
        ExpectError("is not valid, we cannot continue");
        ExpectError(" : 400 : ");
        // The refused address must leave the content of the first download in place.
        Assert.Equal([1, 2, 3], ghost.BytesContent);
    }

    /// <summary>
    /// Requests fail if their response is invalid or incomplete, except deletions without a file name. Files that did arrive are kept.
    /// </summary>
    [Fact]
    public void InvalidFileResponseFailsTheRequest()
    {
        // The handlers read this variable at each call, so assigning a new reply changes the
        // answer on all five paths.
        ServiceReply reply = ServiceReply.Text("{}");
        foreach (string path in new[] { "/DownloadFile", "/UploadFile", "/DeleteFile", "/GetFilesVersion", "/ids" })
            Services.Add(path, _ => reply);
        Start();
        // An arbitrary version that must survive the deletion below, whose response carries no new
        // one.
        _map.ClientDatabaseVersion = 7;
        var track = new IFile
        {
            Name = "thornwick",
            Category = KivoTrack,
            UniqueId = 5,
            Version = "3",
            TextContent = "old",
        };
        var other = new IFile
        {
            Name = "valdoro",
            Category = KivoTrack,
            TextContent = "old",
        };
        FilesProcessAsyncCallback both = new((_, isSuccess, _, _, _) => _results.Add($"both {isSuccess}"));

        Service.PerformFilesDownload([track, other], false, false, both);
        Wait();
        ExpectError(" : 600 : ");
        Assert.Equal(IFileDirtyStatus.Dirty, _map.GetDirtyStatus("thornwick"));
        // Only one of the two files arrives, and is kept.
        reply = ServiceReply.Files([new ReplyFile("thornwick", "4", 5, (int)KivoTrack, "new"u8.ToArray())]);
        Service.PerformFilesDownload([track, other], false, false, both);
        Wait();
        ExpectError(" : 600 : ");
        Assert.Equal("new", track.TextContent);
        Assert.Equal("4", _map.GetVersion("thornwick"));
        Assert.Equal(IFileDirtyStatus.Clean, _map.GetDirtyStatus("thornwick"));
        Assert.False(_map._IsFilePresent("valdoro"));
        // The reply still holds only "thornwick". A file with another name does not satisfy the
        // request, so it fails and the content stays "old".
        Service.PerformFileDownload(other, false, false, RecordResult);
        Wait();
        ExpectError(" : 600 : ");
        Assert.Equal("old", other.TextContent);
        Assert.Equal(["both False", "both False", "valdoro False False"], _results);

        reply = ServiceReply.Text("{}");
        Service.PerformFileDelete("", 0, Default, RecordResult);
        Wait();
        Assert.Equal((" True False", 7), (_results[^1], _map.ClientDatabaseVersion));
        Service.PerformFileUpload(track, true, false, RecordResult);
        Wait();
        ExpectError(" : 600 : ");
        // Two ids are requested and the response holds none, so the callback gets an empty list
        // rather than null.
        Service.PerformGetUniqueIds(2, new ListOfIDAsyncCallback((ids, isSuccess, _, _) => _results.Add($"{ids.Length} {isSuccess}")));
        Wait();
        ExpectError(" : 600 : ");
        Assert.Equal("0 False", _results[^1]);

        // The second entry lacks its name and category. The check fails as a whole, yet still
        // passes on version 9 and the one complete entry.
        reply = ServiceReply.Text(
            """
            {"files_version_id":9,"files":[{"UID":1,"file_category_id":396,"file_name":"a","delete":"True"},{"UID":2}]}
            """
        );
        Service.PerformCheckFilesVersion(
            (isSuccess, hasUpdate, version, files) => _results.Add($"{isSuccess} {hasUpdate} {version} {files.Single()}"),
            0
        );
        Wait();
        ExpectError("Files version json is outdated");
        ExpectError(" : 600 : ");
        Assert.StartsWith("False True 9 UpdatedFile { Name = a, UniqueId = 1, Category = Localization, Deleted = True }", _results[^1]);
    }
}
