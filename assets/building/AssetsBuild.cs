using System.Diagnostics;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets;

/// <summary>One run of the builder.</summary>
/// <param name="store">Contains pieces from earlier builds.</param>
/// <param name="children">Build some pieces for the store in parallel.</param>
/// <param name="progress">Called with the number of completed pieces and the number of all pieces. Not called when the code hasn't changed.</param>
internal sealed partial class AssetsBuild(
    string folder,
    IReadOnlyList<Type> pieces,
    ContentStore? store = null,
    ChildBuilds? children = null,
    Action<int, int>? progress = null
)
{
    private readonly BuildState _state = BuildState.Load(folder);
    private readonly HashSet<Type> _current = [];
    private readonly HashSet<Type> _building = [];
    private readonly List<string> _built = [];
    private readonly List<string> _failed = [];
    private readonly Dictionary<string, ContentBundle> _open = [];
    private readonly CodeFingerprint _fingerprint = new();
    private bool _isCodeUnchanged;
    private bool _isSharedDeclared;
    private int _reused;

    public static string NameOf(Type piece) => piece.Name;

    public BuildReport Run()
    {
        try
        {
            return BuildStale();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new UnwritableContentException(folder, error);
        }
    }

    private BuildReport BuildStale()
    {
        long start = Stopwatch.GetTimestamp();
        string code = CodeFingerprint.GetCodeHash(pieces);
        _isCodeUnchanged = code == _state.Code;
        string[] gone = [.. _state.Pieces.Keys.Except(pieces.Select(NameOf))];
        foreach (string name in gone)
            RemovePiece(name);
        // Don't report progress for unchanged code, because hardly anything is built.
        if (_isCodeUnchanged)
            progress = null;
        else
            children?.Start(IsMissing);
        foreach (Type piece in children?.Order(pieces) ?? pieces)
        {
            progress?.Invoke(_current.Count, pieces.Count);
            BuildOrLogError(piece);
        }
        progress?.Invoke(pieces.Count, pieces.Count);
        foreach (ContentBundle bundle in _open.Values)
            bundle.Close(destroyLoaded: true);
        // Release everything, because the game may start right afterwards.
        if (_built.Count + _failed.Count > 0)
        {
            LoadedAssets.Clear();
            AssetAddresses.Clear();
            Resources.Close();
        }

        bool isNew =
            _built.Count + _reused + gone.Length > 0
            || !_isCodeUnchanged
            || _state.Lists.Count == 0
            || !_state.Lists.All(list => IsUnchanged(new FileInfo(Path.Combine(folder, list.Key)), list.Value));
        if (isNew)
        {
            _state.Lists.Clear();
            WriteManifest();
            WriteDownloads();
        }
        if (_built.Count > 0)
            store?.CleanUp();
        if (isNew || _failed.Count > 0)
        {
            _state.Code = code;
            _state.Save(folder);
        }
        return new BuildReport(
            _built,
            _failed,
            [.. _state.Pieces.Values.SelectMany(static piece => piece.EmptyReferences)],
            Stopwatch.GetElapsedTime(start)
        );
    }

    /// <summary>Builds a piece unless it is up to date. The pieces that it uses are built first.</summary>
    public PieceState EnsureBuilt(Type piece)
    {
        string name = NameOf(piece);
        if (_current.Contains(piece))
            return _state.Pieces.GetValueOrDefault(name) ?? throw new InvalidOperationException($"{name} could not be built");
        if (!_building.Add(piece))
            throw new InvalidOperationException($"{name} depends on itself, through {string.Join(", ", _building.Select(NameOf))}");
        try
        {
            PieceState? old = _state.Pieces.GetValueOrDefault(name);
            string fingerprint = old is { Fingerprint.Length: > 0 } && _isCodeUnchanged ? old.Fingerprint : _fingerprint.Of(piece);
            if (old is null || old.Fingerprint != fingerprint || IsStale(old))
            {
                children?.Wait(piece);
                old = TryReuse(name, fingerprint) ?? Build(piece, name, fingerprint);
            }
            _current.Add(piece);
            return old;
        }
        finally
        {
            _building.Remove(piece);
        }
    }

    /// <summary>Opens a piece's bundles and their dependencies.</summary>
    public IEnumerable<ContentBundle> Open(PieceState piece)
    {
        foreach (string used in piece.Uses.Keys)
            _ = Open(_state.Pieces[used]).Count();
        foreach (BundleState bundle in piece.Bundles)
        {
            if (!_open.TryGetValue(bundle.Name, out ContentBundle? open))
            {
                open = ContentBundle.Open(Path.Combine(folder, bundle.File))
                    ?? throw new InvalidDataException($"{bundle.Name} can't be opened");
                _open[bundle.Name] = open;
                OpenShared(bundle.Dependencies);
            }
            yield return open;
        }
    }

    /// <summary>Opens the shared assets among these bundles. Pieces use shared assets without requesting them.</summary>
    private void OpenShared(List<string> bundles)
    {
        foreach (Type piece in pieces)
            if (piece.IsAssignableTo(typeof(SharedAssets)) && bundles.Contains(ContentPaths.ResourcesOf(NameOf(piece))))
                _ = Open(EnsureBuilt(piece)).Count();
    }

    private void BuildOrLogError(Type piece)
    {
        try
        {
            EnsureBuilt(piece);
        }
        // An unwritable folder affects all pieces, so its exception ends the build.
        catch (Exception error) when (error is not UnwritableContentException)
        {
            _current.Add(piece);
            _failed.Add(NameOf(piece));
            Log.Error($"Assets: {NameOf(piece)} can't be built: {error}");
            // Clear the fingerprint, so that the piece is rebuilt next time.
            if (_state.Pieces.TryGetValue(NameOf(piece), out PieceState? old))
                old.Fingerprint = "";
        }
    }

    /// <summary>Returns whether the current version of the piece is missing in both the folder and the store.</summary>
    private bool IsMissing(Type piece)
    {
        string name = NameOf(piece);
        string fingerprint = _fingerprint.Of(piece);
        return _state.Pieces.GetValueOrDefault(name)?.Fingerprint != fingerprint && store?.Find(name, fingerprint).Any() != true;
    }

    private bool IsStale(PieceState old) =>
        old.Outputs.Any(output => !IsUnchanged(new FileInfo(Path.Combine(folder, output.Key)), output.Value)) || !HasSameInputs(old);

    private bool HasSameInputs(PieceState old)
    {
        if (
            old.Inputs.Any(static input =>
                !File.Exists(input.Key) || ContentHash.Of(File.ReadAllBytes(input.Key)).ToString() != input.Value
            )
        )
            return false;
        // The piece was built for another platform, which uses other paths.
        if (old.Outputs.Keys.Any(ContentPaths.IsForOtherPlatform))
            return false;
        // Rebuild pieces whose text was drawn in a substitute typeface if a different typeface is in use now.
        if (old.Typeface is not ("" or Lettering.Family) && old.Typeface != Lettering.FamilyInUse)
            return false;
        // Rebuild pieces that use a removed text, so that the missing text is reported.
        if (!_isCodeUnchanged && !old.Texts.IsSubsetOf(GameTexts.Ids))
            return false;
        foreach ((string name, string hash) in old.Uses)
            if (pieces.FirstOrDefault(piece => NameOf(piece) == name) is not { } used || EnsureBuilt(used).OutputHash != hash)
                return false;
        return true;
    }

    /// <summary>Returns whether a file still has this hash. Only reads files that were modified after the build.</summary>
    private bool IsUnchanged(FileInfo file, string hash) =>
        file.Exists && (file.LastWriteTimeUtc <= _state.SavedAt || ContentHash.Of(File.ReadAllBytes(file.FullName)).ToString() == hash);

    private PieceState Build(Type piece, string name, string fingerprint)
    {
        if (!_isSharedDeclared)
            DeclareShared();
        var state = new PieceState
        {
            Fingerprint = fingerprint,
            Typeface = _fingerprint.Reaches(piece, typeof(Lettering)) ? Lettering.FamilyInUse : "",
        };
        Scene before = Scenes.Active;
        Scene workshop = Scenes.Create("workshop");
        workshop.IsLoaded = false;
        Scenes.Active = workshop;
        try
        {
            var output = new ContentOutput(this, name, state);
            UiKit.UsedTextIds.Clear();
            ((ContentPiece)Activator.CreateInstance(piece, nonPublic: true)!).Build(output);
            state.Texts.UnionWith(UiKit.UsedTextIds);
            string[] unknown = [.. state.Texts.Except(GameTexts.Ids)];
            if (unknown.Length > 0)
                throw new InvalidDataException($"unknown texts: {string.Join(", ", unknown)}");
            output.Save(folder);
        }
        finally
        {
            Scenes.Active = before;
            Scenes.Unload(workshop);
        }
        Replace(name, state);
        store?.Store(name, state, folder);
        foreach (string empty in state.EmptyReferences)
            Log.Warning($"Assets: {name} doesn't set {empty}");
        _built.Add(name);
        return state;
    }

    /// <summary>Restores the piece from the store if it was built from the same inputs.</summary>
    private PieceState? TryReuse(string name, string fingerprint)
    {
        if (store is null)
            return null;
        foreach ((PieceState state, string place) in store.Find(name, fingerprint))
        {
            if (!HasSameInputs(state) || !ContentStore.TryRestore(state, place, folder))
                continue;
            Replace(name, state);
            _reused++;
            return state;
        }
        return null;
    }

    private void Replace(string name, PieceState state)
    {
        PieceState? old = _state.Pieces.GetValueOrDefault(name);
        _state.Pieces[name] = state;
        if (old is not null)
            Delete(old.Outputs.Keys);
    }

    private void DeclareShared()
    {
        _isSharedDeclared = true;
        foreach (Type piece in pieces)
            if (piece.IsAssignableTo(typeof(SharedAssets)))
                ((SharedAssets)Activator.CreateInstance(piece, nonPublic: true)!).Declare();
    }

    private void RemovePiece(string name)
    {
        if (_state.Pieces.Remove(name, out PieceState? gone))
            Delete(gone.Outputs.Keys);
    }

    /// <summary>Deletes files, except those that a piece currently produces.</summary>
    private void Delete(IEnumerable<string> files)
    {
        foreach (string file in files.Except(_state.Pieces.Values.SelectMany(static piece => piece.Outputs.Keys)))
            if (ContentFolder.GetPathWithin(folder, file) is { } path && File.Exists(path))
                SafeFile.Delete(path);
    }

    /// <summary>Writes the list of the game's bundles, including downloads. Resources and scenes aren't in it.</summary>
    private void WriteManifest()
    {
        var manifest = new ContentManifest { Name = "Manifest" };
        IEnumerable<BundleState> bundles = _state
            .Pieces.Values.SelectMany(static piece => piece.Bundles)
            .Where(static bundle => bundle.IsListed);
        foreach (BundleState bundle in bundles.OrderBy(static bundle => bundle.Name, StringComparer.Ordinal))
            manifest.Add(bundle.Name, ContentHash.Parse(bundle.Hash), bundle.CheckSum, bundle.Dependencies);
        manifest.Complete();
        var writer = new BundleWriter(ContentPaths.ManifestName);
        writer.Add(manifest.Name, manifest);
        WriteList($"{ContentPaths.Bundles}/{ContentPaths.ManifestName}", writer.Write());
    }

    private void WriteList(string file, byte[] content)
    {
        _state.Lists[file] = ContentHash.Of(content).ToString();
        SafeFile.Write(Path.Combine(folder, file), content);
    }
}
