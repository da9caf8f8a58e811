/*
 * Tests the debug settings, the tagged logger and the component that switches its object by a
 * define. The settings live in a shared instance, which is discarded with Nullify, and log lines
 * are observed through the static Log.Written event, so the listener is removed again.
 */
using Zorvik.Common.Tools;

namespace Zorvik.Tests.Core;

public sealed class DeveloperToolTests : GameTest
{
    [Fact]
    public void DebugSettingsStayWithinTheirLimits()
    {
        DunvikDebugSettings settings = DunvikDebugManager.Instance.DebugSettings;
        Assert.True(settings.NoFakeSimulation);
        Assert.True(settings.HasMassTransferBug);
        Assert.Equal(0.01f, settings.PositionLerpCoefficient);
        Assert.Equal(0.8f, settings.ControlledRemotelyRotationLerpCoefficient);
        // Setters limit the values silently: the mass coefficient to at least 0 and the lerp
        // coefficient to at most 1. The delta time has no limit at 1.
        settings.OpponentMassCoefficient = -2f;
        settings.PositionLerpCoefficient = 1.5f;
        settings.MotionDamperCorrectionDeltaTime = 2f;
        Assert.Equal(0f, settings.OpponentMassCoefficient);
        Assert.Equal(1f, settings.PositionLerpCoefficient);
        Assert.Equal(2f, settings.MotionDamperCorrectionDeltaTime);
        // Discards the shared instance, so the next access creates one with default values: the
        // coefficient is 1 again, not the 0 set above.
        DunvikDebugManager.Nullify();
        Assert.Equal(1f, DunvikDebugManager.Instance.DebugSettings.OpponentMassCoefficient);
    }

    /// <summary>
    /// Without debug mode both Debug and Warning are dropped, while Verbose and Error still come
    /// through. A highlighted Debug line is written as a warning, with a hint on how to silence it.
    /// </summary>
    [Theory]
    [InlineData(false, "Log: [Tag] b, Error: [Tag] d")]
    [InlineData(
        true,
        "Warning: [Tag] a (Set debug mode to false if you do not want this message), Log: [Tag] b, Warning: [Tag] c, Error: [Tag] d"
    )]
    public void BasicLoggerWritesDebugLinesOnlyInDebugMode(bool isDebugging, string expected)
    {
        List<string> lines = [];
        // Kept in a variable so that the same delegate is removed below.
        Log.LineHandler listener = (message, _, level) => lines.Add($"{level}: {message}");
        Log.Written += listener;
        var logger = new BasicLogger("Tag", isDebugging);
        logger.Debug("a", isHighlighted: true);
        logger.Verbose("b");
        logger.Warning("c");
        logger.Error("d");
        Log.Written -= listener;
        ExpectError("[Tag] d");
        Assert.Equal(expected, string.Join(", ", lines));
    }

    [Fact]
    public void DictionaryIsFormattedAsALogEntry()
    {
        // Header and footer have fixed numbers of stars. A nested dictionary repeats both, with
        // its header on the line of its key, so the empty one adds just a footer below it.
        string first = "Dictionary values " + new string('*', 29);
        string last = new string('*', 39);
        Assert.Equal(
            [first, ">>> letters: x,y,", ">>> inner: " + first, last, ">>> number: 7", last],
            BasicLogger
                .LogDictionnaryAsString(
                    new Dictionary<string, object?>
                    {
                        ["letters"] = new[] { "x", "y" },
                        ["inner"] = new Dictionary<string, object?>(),
                        ["number"] = 7,
                    }
                )
                .Split(Environment.NewLine)
        );
    }

    /// <summary>
    /// The object stays active only if the presence of the define matches the wanted state:
    /// TRACK_NETWORK keeps it with true and turns it off with false.
    /// </summary>
    [Theory]
    [InlineData("", true, false)]
    [InlineData("", false, true)]
    [InlineData("TRACK_NETWORK", true, true)]
    [InlineData("TRACK_NETWORK", false, false)]
    public void DefineDependantEnablerActivatesItsObjectByDefine(string define, bool state, bool isThere)
    {
        var place = new SceneObject("Place");
        // The component gets its define and state while the object is inactive, because it decides
        // upon activation.
        place.SetActive(false);
        var enabler = place.AddComponent<DefineDependantEnabler>();
        enabler._targetDefine = define;
        enabler._state = state;
        place.SetActive(true);
        Assert.Equal(isThere, place.ActiveSelf);
    }
}
