/*
 * Starts a routine when FileManager reports an update, and polls the file count until the update
 * ends. The routine shares _isCountingFiles with AnimateProgressBar, which waits in WaitForFiles
 * while the flag is true.
 */
using System.Collections;
using Zorvik.Localization;

namespace Transitions;

// While game data arrives from the servers, the progress bar pauses and the player sees the number of files.
public partial class UITransitionMenu
{
    private const float SecondsBetweenCounts = 0.1f;
    private const float SecondsBetweenWarnings = 5f;

    private RoutineEx? _nfiUpdateRoutine;
    private bool _isCountingFiles;

    private void SubscribeToFiles()
    {
        if (FileManager.TryGetInstance is { } files)
            files.StartUpdatingFilesFromServer += OnFilesUpdateStart;
    }

    private void UnsubscribeFromFiles()
    {
        if (FileManager.TryGetInstance is { } files)
            files.StartUpdatingFilesFromServer -= OnFilesUpdateStart;
        RoutineManager.Stop(_nfiUpdateRoutine);
        // A stopped routine doesn't reach its own reset, and WaitForFiles would go on waiting if
        // the flag stayed true.
        _isCountingFiles = false;
    }

    private void OnFilesUpdateStart() => _nfiUpdateRoutine = RoutineManager.Start(UpdateNFIRetrievalText());

    private IEnumerator UpdateNFIRetrievalText()
    {
        // Needs a third bottom transform. Without one, the routine ends before it sets the flag,
        // so the bar doesn't pause.
        if (_bottomTransforms is not [_, _, { } line, ..])
            yield break;
        _isCountingFiles = true;
        DisplayBottomInformation(BottomInformation.NFIUpdate);
        Label? text = line.GetComponent<Label>();
        FileManager files = FileManager.Instance;
        int shown = 0;
        while (files.UpdatingFilesFromServer)
        {
            int current = files.CurrentUpdatedFile;
            // Rewrites the text only when the count changes. Since shown starts at 0, nothing is
            // written while the count is 0.
            if (text != null && current != shown)
                text.Text = LocalizationTools.GetNFIsUpdateText(current, files.UpdatingFilesFromServerCount);
            shown = current;
            yield return SecondsBetweenCounts;
        }
        _isCountingFiles = false;
        // The tip returns only if one was chosen and the language is known; otherwise the bottom
        // area shows nothing.
        DisplayBottomInformation(
            _currentTip is not null && LanguageManager.TryGetInstance is { IsLanguageDetected: true }
                ? BottomInformation.Tips
                : BottomInformation.None
        );
    }

    private IEnumerator WaitForFiles() =>
        RoutineTools.CustomWhile(
            () => _isCountingFiles,
            nameof(UITransitionMenu),
            "AnimateProgressBar - Waiting for NFI update coroutine to be complete",
            SecondsBetweenWarnings
        );
}
