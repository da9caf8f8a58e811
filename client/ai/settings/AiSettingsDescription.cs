/*
 * Ties AI settings to an ID and lets subclasses supply a state machine builder, since the base
 * method returns null.
 */
using Zorvik.Ai.Settings;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.AiSettings;

/// <summary>Tunes all computer-driven cars.</summary>
public class AiSettingsDescription : IUnique
{
    /// <summary>
    /// Stays int.MaxValue after the parameterless constructor until deserialization or other code
    /// sets it.
    /// </summary>
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;

    public AiSettingsDescription()
    {
    }

    public AiSettingsDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;

    /// <summary>Only a series knows its states.</summary>
    public virtual IAiStateMachineBuilder? CreateStateMachineBuilder() => null;
}
