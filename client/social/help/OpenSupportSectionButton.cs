/*
 * Attaches OpenSection to the object's button on the first frame; each click then asks
 * SupportManager for the configured section, or logs an error if there is no manager.
 */
using Support;

namespace Zorvik.Common.UI;

/// <summary>Makes the button on its object open a section of the help pages.</summary>
public sealed class OpenSupportSectionButton : Component
{
    [Authored]
    internal HelpDeskSection _section;

    [Authored]
    internal bool _openInExternalBrowser = true;

    public void OpenSection()
    {
        Logger.Log(nameof(OpenSupportSectionButton), $"Opening {_section}");
        if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(_section, _openInExternalBrowser);
        else
            Logger.LogError(nameof(OpenSupportSectionButton), "No SupportManager instance found");
    }

    /// <summary>
    /// Needs a Button on the same object.
    /// </summary>
    protected override void OnFirstFrame() => GetComponent<Button>()!.Clicked.AddListener(OpenSection);
}
