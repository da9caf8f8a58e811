/*
 * Carries five skill ratios and two behaviour ids as plain numbers. The fields are what gets
 * serialized, the properties give read access to them, and ToJSONString writes the same seven
 * values under the server's parameter names. A new value therefore needs a field, a constructor
 * parameter, a property and a JSON entry.
 */
using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.AI;

/// <summary>The skill of the rivals in a race. Higher ratios make them stronger.</summary>
public sealed class AiSetup : StoredRecord
{
    [DtdSerializeField]
    internal float _worstAiRatio = 1f;

    [DtdSerializeField]
    internal float _bestAiRatio = 1f;

    [DtdSerializeField]
    internal float _assistancesRatio = 1f;

    [DtdSerializeField]
    internal float _waitRatio = 1f;

    [DtdSerializeField]
    internal float _pursuitRatio = 1f;

    [DtdSerializeField]
    internal int _racingBehaviourUID;

    [DtdSerializeField]
    internal int _exhaustionProfileSetUID;

    /// <summary>
    /// Leaves the ratios at 1 and both ids at 0.
    /// </summary>
    public AiSetup() { }

    /// <summary>
    /// Stores the values without a range check. The five ratios share one type, so the compiler
    /// won't notice if two of them are swapped.
    /// </summary>
    public AiSetup(
        float worstRatio,
        float bestRatio,
        float assistancesRatio,
        float waitRatio,
        float pursuitRatio,
        int racingBehaviourUID,
        int exhaustionProfileSetUID
    )
    {
        _worstAiRatio = worstRatio;
        _bestAiRatio = bestRatio;
        _assistancesRatio = assistancesRatio;
        _waitRatio = waitRatio;
        _pursuitRatio = pursuitRatio;
        _racingBehaviourUID = racingBehaviourUID;
        _exhaustionProfileSetUID = exhaustionProfileSetUID;
    }

    public float WorstAiRatio => _worstAiRatio;
    public float BestAiRatio => _bestAiRatio;
    public float AssistancesRatio => _assistancesRatio;

    /// <summary>Skill factor for rivals far ahead of the player. <see cref="PursuitRatio"/> applies to rivals far behind.</summary>
    public float WaitRatio => _waitRatio;
    public float PursuitRatio => _pursuitRatio;
    public int RacingBehaviourUID => _racingBehaviourUID;
    public int ExhaustionProfileSetUID => _exhaustionProfileSetUID;

    /// <summary>
    /// The fields declared here are numbers, so changing them in the copy leaves this object as it
    /// was.
    /// </summary>
    public AiSetup Clone() => (AiSetup)MemberwiseClone();

    /// <summary>
    /// Returns a JSON node, not a string. Numbers are stored in it as text.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.AiSetupWorstAiRatio.Value] = Text(_worstAiRatio),
            [Keys.AiSetupBestAiRatio.Value] = Text(_bestAiRatio),
            [Keys.AiSetupAssistancesRatio.Value] = Text(_assistancesRatio),
            [Keys.AiSetupWaitRatio.Value] = Text(_waitRatio),
            [Keys.AiSetupPursuitRatio.Value] = Text(_pursuitRatio),
            [Keys.AiSetupRacingBehaviourUID.Value] = Text(_racingBehaviourUID),
            [Keys.AiSetupExhaustionProfileSetUID.Value] = Text(_exhaustionProfileSetUID),
        };

    /// <summary>
    /// The invariant culture keeps the decimal point: 0.5 gives "0.5" even where the system would
    /// write "0,5".
    /// </summary>
    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);
}
