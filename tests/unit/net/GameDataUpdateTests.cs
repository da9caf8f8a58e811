/*
 * Follows a list of changed files from the moment it reaches the file manager until the version
 * map, the loaded files and the progress events agree with it. The constructor routes all web
 * transfers to an in-process server, registers two clean tracks, connects the backend and signs a
 * player in. Tests then change files in the server's store and either hand a file list straight to
 * the manager through Update or sign in again, so that the backend reports the changes itself. The
 * events list records the start of each update and the progress after each file.
 */
using System.Net.Http;
using System.Text;
using Network;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using static IFileCategory;

namespace Zorvik.Tests.Net;

/// <summary>Tests the download of changed game data with real files. The backend runs in the game's process.</summary>
public sealed class GameDataUpdateTests : GameTest
{
    /// <summary>
    /// Field initializers run before the constructor body, so this still holds the handler that was
    /// set before the test replaced it.
    /// </summary>
    private readonly HttpMessageHandler _network = WebTransfer.DefaultHandler;
    private readonly GameServices _services;
    private readonly GameFiles _server;
    private readonly FileManager _files;
    private readonly VersionedFilesMap _map = DataAsset.Create<VersionedFilesMap>();
    private readonly GSManager _backend;
    private readonly List<string> _events = [];

    public GameDataUpdateTests()
    {
        string folder = Path.Combine(DataFolder, "server");
        _services = new GameServices(GameServices.CreateHost(folder, new GameRules()), _network);
        // The handler is static, so it must be in place before the file manager and the backend
        // make their first request.
        WebTransfer.DefaultHandler = _services.Handler;
        _server = new GameFiles(Path.Combine(folder, "files"));
        foreach ((int id, string name) in new[] { (5, "thornwick"), (6, "valdoro") })
            _map.TryRegisterFile(name, id, "1", KivoTrack, IFileDirtyStatus.Clean);

        _files = new SceneObject("Files").AddComponent<FileManager>();
        _files._standaloneVersionedFiles = _map;
        _files.StartUpdatingFilesFromServer += () => _events.Add("start");
        _files.FileUpdatedFromServer += () => _events.Add($"{_files.UpdatingFilesFromServerCompletion} {_files.UpdatingFilesFromServer}");
        _files.PerformFileManagerNetworkInitialization(1, serverCheck: false);

        new SceneObject("Database").AddComponent<Database.DatabaseManager>().Catalogs.Add(DataAsset.Create<KivoLeagueCatalog>());
        _backend = new SceneObject("Backend").AddComponent<GSManager>();
        _backend.StartBackend(new BackendServerSettings());
        Await(() => _backend.IsConnected);
        SignIn("driver");
    }

    public override void Dispose()
    {
        base.Dispose();
        // Restored before the services are disposed, so that later transfers do not go to a server
        // that is gone.
        WebTransfer.DefaultHandler = _network;
        _services.Dispose();
    }

    private void SignIn(string login)
    {
        var player = new KivoPlayerProfile { AuthLogin = login };
        _backend.AddRequest(new GSAuthenticateRequest(player, "", ""));
        Await(player.IsSigned);
    }

    private void Update(int version, params UpdatedFile[] files)
    {
        // The list and its version come from the test, so the version may differ from the server's
        // own count of changes.
        _files.OnFilesVersionReceived(true, true, version, files);
        Await(() => !_files.UpdatingFilesFromServer);
        Assert.Equal(FileManagerState.ReadyAndUpToDate, _files.State);
        Assert.Equal(1f, _files.UpdatingFilesFromServerCompletion);
    }

    [Fact]
    public void GameDataUpdateDownloadsChangedAndRemovesDeletedFiles()
    {
        _server.Change(5, "thornwick", (int)KivoTrack, "new"u8.ToArray());
        _server.Change(7, "skarfjall", (int)KivoTrack, "first"u8.ToArray());
        Update(
            9,
            new UpdatedFile("thornwick", 5, KivoTrack, false),
            new UpdatedFile("valdoro", 6, KivoTrack, true),
            new UpdatedFile("skarfjall", 7, KivoTrack, false),
            new UpdatedFile("gone", 8, KivoRace, true)
        );
        // Only the two downloads count towards progress: 1 / 2 = 0.5, then 2 / 2 = 1. The two
        // deletions raise no event.
        Assert.Equal(["start", "0.5 True", "1 False"], _events);
        Assert.Equal(
            ["skarfjall first", "thornwick new"],
            _files.FilesUpdated[KivoTrack].Select(file => $"{file.Name} {file.TextContent}").Order()
        );
        // "gone" was never registered on this client, yet it is reported as deleted like the known
        // file.
        Assert.Equal(["valdoro", "gone"], _files.FilesDeleted.Values.SelectMany(files => files).Select(file => file.Name));
        Assert.Equal(9, _map.ClientDatabaseVersion);
        Assert.True(_map.IsUpdated);
        Assert.Equal(IFileDirtyStatus.Clean, _map.GetDirtyStatus("skarfjall"));
        Assert.Equal(IFileDirtyStatus.Deleted, _map.GetDirtyStatus("valdoro"));

        // Code that already holds the file sees the next content, too.
        IFile track = _files.FilesUpdated[KivoTrack].First(file => file.Name == "thornwick");
        _server.Change(5, "thornwick", (int)KivoTrack, "newer"u8.ToArray());
        Update(10, new UpdatedFile("thornwick", 5, KivoTrack, false));
        Assert.Equal("newer", track.TextContent);
    }

    [Fact]
    public void SignInStartsTheDownloadOfChangedFiles()
    {
        Assert.Equal(FileManagerState.ReadyAndUpToDate, _files.State);
        Assert.Equal(0, _files.UpdatingFilesFromServerCount);
        // Two changes to one file bring the server to version 2, but the client downloads only the
        // latest content.
        foreach (string content in new[] { "draft", "first" })
            _server.Change(7, "skarfjall", (int)KivoTrack, Encoding.UTF8.GetBytes(content));
        SignIn("another");
        Await(() => !_files.UpdatingFilesFromServer);
        Assert.Equal("first", _files.FilesUpdated[KivoTrack].Single().TextContent);
        Assert.Equal(2, _map.ClientDatabaseVersion);
    }

    [Fact]
    public void FileMissingOnTheServerKeepsTheOldDatabaseVersion()
    {
        _server.Change(5, "thornwick", (int)KivoTrack, "new"u8.ToArray());
        // The server has no "valdoro", so one of the two downloads fails.
        Update(9, new UpdatedFile("thornwick", 5, KivoTrack, false), new UpdatedFile("valdoro", 6, KivoTrack, false));
        // The number of logged errors is not part of this test, so all of them are taken off the
        // list.
        while (Errors.Count > 0)
            ExpectError("");
        // A failed file still counts as handled. Progress reaches 1 and the update ends instead of
        // waiting forever.
        Assert.Equal(["start", "0.5 True", "1 False"], _events);
        // The version stays at 1 instead of moving to 9, because the client does not have
        // everything that version 9 contains.
        Assert.Equal(1, _map.ClientDatabaseVersion);
        Assert.Equal("thornwick", _files.FilesUpdated[KivoTrack].Single().Name);
    }

    [Fact]
    public void SecondFileListIsDownloadedDuringTheFirst()
    {
        foreach ((int id, string name) in new[] { (5, "thornwick"), (6, "valdoro") })
            _server.Change(id, name, (int)KivoTrack, "new"u8.ToArray());
        _files.OnFilesVersionReceived(true, true, 8, [new UpdatedFile("thornwick", 5, KivoTrack, false)]);
        Update(9, new UpdatedFile("valdoro", 6, KivoTrack, false));
        // Both lists start before either file has arrived. The first file completes its own list,
        // hence 1, but the manager is still updating because of the second.
        Assert.Equal(["start", "start", "1 True", "1 False"], _events);
        Assert.Equal(9, _map.ClientDatabaseVersion);

        // A failed version check comes without a list, so null must be accepted here. The manager
        // then counts as outdated and holds no loaded files.
        _files.OnFilesVersionReceived(false, false, 0, null);
        Assert.Equal(FileManagerState.ReadyAndOutDated, _files.State);
        Assert.Empty(_files.LoadedFiles);
    }
}
