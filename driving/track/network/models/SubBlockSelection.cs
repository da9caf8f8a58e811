using System.Collections;
using System.Text.RegularExpressions;

namespace Zorvik.TrackCommon;

/// <summary>
/// Chooses the models of a track's blocks by their features. A model's name lists its features, for example the scenery at its start and at its end.
/// When a feature is changed, the most similar model that has the new feature is chosen, and the previous block is adapted to it.
/// </summary>
public abstract class SubBlockSelection<TBlock>
    where TBlock : class
{
    private const string DecorPath = "Assets/Decors/";
    private const string EnvPath = DecorPath + "Environments/";
    private const string SubEnvPath = "Common/SubEnvironments/";
    private const string RoadsPath = EnvPath + "Common";
    private const string BlocksPath = "Subsets";
    private const string Exclude = "locator";

    private readonly Dictionary<string, string[][]> _comboItems = [];

    /// <summary>The environment's name with its resolution but no other suffix, for example "HILLS_High"; empty if there is no environment.</summary>
    protected abstract string EnvironmentName { get; }
    protected abstract string SubEnvironmentName { get; }

    /// <summary>The resolution of the track's models. Their names end with it.</summary>
    protected abstract TrackResolution Resolution { get; }

    /// <summary>Returns the descriptions of a block's seven slots for display in tools.</summary>
    public CombosDesc[] ComputeDescs() =>
        [
            CombosDesc.Road(RoadsPath, GetBlocksPath()),
            RoadSide("Left road side", 1, swapInOut: true),
            RoadSide("Right road side", 4, swapInOut: false),
            GetSideDesc(left: true),
            GetSideDesc(left: false),
            SideExtra("Left extra", "Extra", 3, swapInOut: true),
            SideExtra("Right extra", "Extra", 6, swapInOut: false),
        ];

    public CombosDesc GetSideDesc(bool left) =>
        left ? SideExtra("Left side", "Side", 2, swapInOut: true) : SideExtra("Right side", "Side", 5, swapInOut: false);

    public string GetBlocksPath() => $"{EnvPath}{TrackHelpers.RemoveResolution(EnvironmentName)}/{BlocksPath}";

    public string GetSubEnvPath() =>
        SubEnvironmentName.Length == 0 ? "" : $"{EnvPath}{SubEnvPath}{TrackHelpers.RemoveResolution(SubEnvironmentName)}/{BlocksPath}";

    public string[] GetParts(in CombosDesc desc, TBlock? block) =>
        SubBlockNames.Parse(block is null ? "" : GetModel(block, desc.indexSubBlock)?.Name ?? "", desc.regexPattern, desc.partCount);

    /// <summary>Returns the names of the models for a slot.</summary>
    public List<string> GetFileNames(CombosDesc desc)
    {
        var names = new List<string>();
        ReadOnlySpan<string> paths = [desc.path, desc.path2];
        foreach (string path in paths)
        {
            if (path.Length == 0)
                continue;
            foreach (string file in FindFiles(path))
            {
                string name = TrackHelpers.GetFileName(file);
                if (
                    !file.Contains(Exclude, StringComparison.OrdinalIgnoreCase)
                    && TrackHelpers.GetFilePathResolution(name) == Resolution
                    && Regex.IsMatch(TrackHelpers.RemoveResolution(name), desc.regexPattern, SubBlockNames.Options)
                )
                    names.Add(name);
            }
        }
        names.Sort(StringComparer.Ordinal);
        return names;
    }

    /// <summary>Returns the values that each part of a slot's model names can have.</summary>
    public string[][] GetComboItems(CombosDesc desc)
    {
        string key = $"{Resolution}{desc.regexPattern}{desc.addNonePartIndex}{desc.path}{desc.path2}";
        if (_comboItems.TryGetValue(key, out string[][]? items))
            return items;
        var found = new SortedSet<string>[desc.partCount];
        for (int i = 0; i < found.Length; i++)
            found[i] = new SortedSet<string>(StringComparer.Ordinal);
        foreach (string name in GetFileNames(desc))
        {
            string[] parts = SubBlockNames.Parse(name, desc.regexPattern, desc.partCount);
            for (int i = 0; i < found.Length; i++)
                found[i].Add(parts[i]);
        }
        items = [.. found.Select((values, i) => i == desc.addNonePartIndex ? [.. values, SubBlockNames.None] : values.ToArray())];
        _comboItems.Add(key, items);
        return items;
    }

    /// <summary>Returns the names of the available models, and "None" if the slot may stay empty.</summary>
    public string[] GetItem(CombosDesc desc) => desc.addNonePartIndex < 0 ? [.. GetFileNames(desc)] : [.. GetFileNames(desc), "None"];

    /// <summary>Clears the cached options after models were added or removed.</summary>
    public void ClearItems() => _comboItems.Clear();

    /// <summary>Sets a feature of several blocks, and adapts the previous block of each.</summary>
    public IEnumerator SetPart(CombosDesc desc, string part, int partIndex, IReadOnlyList<TBlock> selectedBlocks)
    {
        if (part == SubBlockNames.ComboDefault)
            part = "";
        foreach (TBlock block in selectedBlocks)
        {
            if (part == SubBlockNames.None)
            {
                yield return SetModel(block, desc.indexSubBlock, null);
                continue;
            }
            TBlock? next = GetNextBlock(block);
            string[] parts = GetParts(desc, block);
            string[] nextParts = GetParts(desc, next);
            parts[partIndex] = part;
            for (int i = 0; i < desc.ins.Length; i++)
            {
                int begin = desc.ins[i];
                int end = desc.outs[i];
                if (end != partIndex && parts[end].Length == 0)
                    parts[end] = nextParts[begin];
                if (next is null)
                    parts[end] = parts[begin];
            }
            desc.partChanged?.Invoke(parts, partIndex);
            if (!FindBestSceneObjectFromParts(desc, parts, out SceneObject? model, partIndex))
                continue;
            yield return SetModel(block, desc.indexSubBlock, model);
            yield return UpdateBlock(
                desc,
                GetPreviousBlock(block),
                SubBlockNames.Parse(model?.Name ?? "", desc.regexPattern, desc.partCount),
                partIndex
            );
        }
    }

    /// <summary>Adapts the end of a block to the start of the next one.</summary>
    /// <param name="parts">The name parts of the next block.</param>
    public IEnumerator UpdateBlock(CombosDesc desc, TBlock? block, string[] parts, int partIndex)
    {
        if (block is null || IsSinglePiece(block))
            yield break;
        string[] own = GetParts(desc, block);
        if (SubBlockNames.PartsAreEmpty(own))
            own = [.. parts];
        for (int i = 0; i < desc.ins.Length; i++)
            if (parts[desc.ins[i]].Length > 0)
                own[desc.outs[i]] = parts[desc.ins[i]];
        int pair = desc.ins.IndexOf(partIndex);
        if (pair >= 0)
            partIndex = desc.outs[pair];
        desc.partChanged?.Invoke(own, partIndex);
        if (FindBestSceneObjectFromParts(desc, own, out SceneObject? model, partIndex))
            yield return SetModel(block, desc.indexSubBlock, model);
    }

    /// <summary>
    /// Finds the model whose name has these parts, or else a similar model. If the slot should be empty, returns true and a null model.
    /// </summary>
    public bool FindBestSceneObjectFromParts(CombosDesc desc, string[] parts, out SceneObject? model, int indexPart)
    {
        model = null;
        if (parts[indexPart] == SubBlockNames.None)
            return true;
        if (GetSceneObjectFromParts(desc, parts, out model))
            return true;
        string[] filters;
        if (!SubBlockNames.HasEmptyParts(parts))
        {
            filters = [.. parts];
            for (int i = 0; i < filters.Length; i++)
                if (indexPart != 0 && !desc.ins.Contains(i) && !desc.outs.Contains(i))
                    filters[i] = "";
            if (FindBestSceneObjectFromParts(desc, filters, out model))
                return true;
        }
        filters = [.. parts];
        for (int i = 0; i < desc.ins.Length; i++)
            filters[desc.outs[i]] = parts[desc.ins[i]];
        if (FindBestSceneObjectFromParts(desc, filters, out model))
            return true;
        filters = [.. Enumerable.Repeat("", parts.Length)];
        filters[indexPart] = parts[indexPart];
        return FindBestSceneObjectFromParts(desc, filters, out model);
    }

    /// <summary>Returns the paths of all templates in a folder.</summary>
    protected abstract IEnumerable<string> FindFiles(string path);
    protected abstract SceneObject? GetAsset(string path, string name);
    protected abstract SceneObject? GetModel(TBlock block, int place);

    /// <summary>Sets the model in a slot of a block. Does nothing if the slot already contains the model.</summary>
    protected abstract IEnumerator SetModel(TBlock block, int place, SceneObject? model);

    protected abstract bool IsSinglePiece(TBlock block);
    protected abstract TBlock? GetNextBlock(TBlock block);
    protected abstract TBlock? GetPreviousBlock(TBlock block);

    private bool FindBestSceneObjectFromParts(CombosDesc desc, string[] filters, out SceneObject? model)
    {
        string pattern = SubBlockNames.CreateRegexPattern(filters, desc.regexPattern);
        string? name = GetFileNames(desc).Find(name => Regex.IsMatch(name, pattern, SubBlockNames.Options));
        model = null;
        return name is not null && GetSceneObjectFromName(desc, name, out model);
    }

    private bool GetSceneObjectFromParts(CombosDesc desc, string[] parts, out SceneObject? model) =>
        GetSceneObjectFromName(
            desc,
            SubBlockNames.Format(parts, desc.format) + TrackHelpers.GetResolutionSuffixName(Resolution),
            out model
        );

    protected bool GetSceneObjectFromName(CombosDesc desc, string name, out SceneObject? model)
    {
        model = GetAsset(desc.path, name);
        if (model == null && desc.path2.Length > 0)
            model = GetAsset(desc.path2, name);
        return model != null;
    }

    private CombosDesc RoadSide(string label, int place, bool swapInOut) =>
        CombosDesc.RoadSide(label, GetBlocksPath(), GetSubEnvPath(), place, swapInOut);

    private CombosDesc SideExtra(string label, string prefix, int place, bool swapInOut) =>
        CombosDesc.SideExtra(label, GetBlocksPath(), GetSubEnvPath(), prefix, place, swapInOut);
}
