using System.Globalization;
using System.Text;
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Catalogs.AiSettings;

/// <summary>The settings of all AI cars. Also creates their state machines.</summary>
public class AiSettingsDescription : IUnique, IAiSettingsProvider, IAiFSMBuilder
{
    /// <summary>The folder in which authors keep the files.</summary>
    public static readonly string EditorNFIFolderName = "AiSettings";

    private static readonly StringBuilder _pathBuilder = new();

    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal GeneralAiSettingsContainer _generalAiSettings = new();

    [DtdSerializeField]
    internal List<AiBehaviourDescription> _aiBehaviourDescriptions = [];

    public AiSettingsDescription() { }

    public AiSettingsDescription(int uniqueID) => _uniqueID = uniqueID;

    public virtual int UniqueID => _uniqueID;
    public virtual GeneralAiSettingsContainer GeneralAiSettings => _generalAiSettings;

    /// <summary>Returns the folder for the files of the settings with this ID. Must only be called on one thread at a time.</summary>
    public static string BuildAiSettingsFolderPath(int aiSettingsUniqueId) => Build("{0}/{1}{2}/", EditorNFIFolderName, aiSettingsUniqueId);

    public static string BuildAiSettingsFilePath(AiSettingsDescription aiSettingsDesc) =>
        Build("{0}{1}{2}", BuildAiSettingsFolderPath(aiSettingsDesc.UniqueID), aiSettingsDesc.UniqueID);

    public virtual FiniteStateMachine? BuildFSM(AiStateMachineDescription stateMachineDesc, IAiBehaviour aiBehaviour) =>
        _generalAiSettings.BuildFSM(stateMachineDesc, aiBehaviour, this);

    /// <summary>Creates the builder for the drivers' states. The base class has none.</summary>
    public virtual IAiStateMachineBuilder? CreateStateMachineBuilder() => null;

    /// <summary>Returns the first description, for every driver.</summary>
    public virtual AiBehaviourDescription? GetAiBehaviourDescription(object? data) => _aiBehaviourDescriptions.FirstOrDefault();

    public void AddAiBehaviourDescription(int id) => _aiBehaviourDescriptions.Add(new AiBehaviourDescription(id));

    public void RemoveAiBehaviourDescription(AiBehaviourDescription desc) => _aiBehaviourDescriptions.Remove(desc);

    public void Clear() => _generalAiSettings.Clear();

    public void OnPreSerialize(ICatalog catalog) => _generalAiSettings.OnPreSerialize(this);

    public void OnPostDeserialize(ICatalog catalog) => _generalAiSettings.OnPostDeserialize(catalog, this);

    private static string Build(string format, string folder, int id)
    {
        string path = _pathBuilder
            .Clear()
            .AppendFormat(CultureInfo.InvariantCulture, format, folder, nameof(IFileCategory.AiSettings), id)
            .ToString();
        _pathBuilder.Clear();
        return path;
    }
}
