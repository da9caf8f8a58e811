/*
 * Runs the game with a circuit missing and plays a script of timed actions against a throttled
 * connection. Build puts SlowLine in front of the default web handler and starts a Guide, which
 * waits for the main menu, starts a race and then carries out the orders one by one. SlowLine
 * wraps the body of each download in a SlowStream, which hands it out in small delayed pieces. The
 * Guide and the network code share _isBroken, through which the script interrupts and restores
 * downloads. _isDone tells the scene that the script has ended.
 */
using System.Collections;
using System.Net.Http;
using Database;
using RaceData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.UI.DownloadableData;
using Zorvik.Race;
using Zorvik.UI.DownloadableData;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The whole game with slow downloads. Starts a race on a circuit that hasn't been downloaded yet.</summary>
public sealed class Downloads : VisualScene
{
    /// <summary>
    /// Kilobytes of 1000 bytes per second. A missing or unreadable number gives 200.
    /// </summary>
    private static readonly int _speed = int.TryParse(Environment.GetEnvironmentVariable("DOWNLOADS_SPEED"), out int speed) ? speed : 200;
    /// <summary>
    /// Orders are separated by single spaces, each a time and a word joined by a colon. Without the
    /// variable, the script only accepts the download after two seconds.
    /// </summary>
    private static readonly string _orders = Environment.GetEnvironmentVariable("DOWNLOADS") ?? "2:yes";
    private static readonly string? _screenshotFolder = Environment.GetEnvironmentVariable("DOWNLOADS_PICTURES");

    private static bool _isDone;
    /// <summary>
    /// Written by the script and read by SlowLine before it sends a request and by SlowStream
    /// before each piece, so a break also hits a download that is already running.
    /// </summary>
    private static bool _isBroken;

    public override string Shows => "a slow download of a circuit: the question, the page, the banner in the menu, and finally the race";
    public override string Variables =>
        """
            DOWNLOADS="3:yes 6:meanwhile 9:show 12:cancel": actions with their times in seconds
                no, retry, race, garage   other actions of the player
                wait                      doesn't start a race at first
                break, mend               interrupts the connection and restores it
                tell                      shows the news about a new circuit
                fra                       changes the language
                any other word            saves a screenshot with that name
            DOWNLOADS_PICTURES=FOLDER: the folder for these screenshots
            DOWNLOADS_SPEED=200: kilobytes per second
            """;
    public override bool NeedsContent => true;
    /// <summary>
    /// With a folder, the scene's own screenshot waits until the script has run to its end, however
    /// long that takes. Without one, it is due after 30 seconds.
    /// </summary>
    public override float ScreenshotTime =>
        _screenshotFolder is null ? 30f
        : _isDone ? 0f
        : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start(hasAllCircuits: false);
        // The former handler becomes the inner one, so requests still travel the same way after
        // the delay logic.
        WebTransfer.DefaultHandler = new SlowLine { InnerHandler = WebTransfer.DefaultHandler };
        var guide = new SceneObject("Guide");
        // The guide has to outlive the change from the menu to the race, or its routine would stop
        // in the middle of the script.
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        private static IEnumerator Lead()
        {
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
            menu.OpenPage(MainMenuPage.Single);
            // Real time keeps the script in step with the download even if the game pauses or
            // scales its own clock.
            double start = Clock.RealTimeExact;
            // Looks through the whole script, because this is decided before the first order is
            // read.
            if (!_orders.Contains("wait"))
                Race();
            foreach (string order in _orders.Split(' '))
            {
                string[] parts = order.Split(':');
                // Times count from the start and not from the previous order: in "3:yes
                // 6:meanwhile" the second comes three seconds after the first. An order whose time
                // has already passed runs at once.
                while (Clock.RealTimeExact - start < double.Parse(parts[0]))
                    yield return null;
                // Searched again for each order, since the page comes and goes during the script.
                // If it isn't open, the page's buttons are skipped without an error.
                UIDownloadableDataMenu? page = Scenes.FindComponent<UIDownloadableDataMenu>();
                switch (parts[1])
                {
                    case "yes":
                        page?.OnButtonDownloadPressed();
                        break;
                    // Both words press the same button. One declines the question, the other
                    // leaves the page while the download goes on.
                    case "no" or "meanwhile":
                        page?.OnButtonClosePressed();
                        break;
                    case "cancel":
                        page?.OnButtonCancelPressed();
                        break;
                    case "retry":
                        page?.OnButtonRetryPressed();
                        break;
                    case "show":
                        Scenes.FindComponent<KivoUIDownloadableDataBackgroundMenu>()?.OnButtonPressed();
                        break;
                    case "garage":
                        menu.OpenPage(MainMenuPage.Custo);
                        break;
                    case "break":
                        _isBroken = true;
                        break;
                    case "mend":
                        _isBroken = false;
                        break;
                    case "race":
                        Race();
                        break;
                    case "eng" or "fra" or "ger" or "spa" or "ita":
                        // The language isn't saved, so the player's setting survives the test.
                        Localization.LanguageManager.Instance.ChangeLanguage(parts[1], save: false);
                        break;
                    case "tell":
                        WhatsNew.WhatsNewManager.Instance.ForceDisplayNewContent("circuits#hollowsound");
                        break;
                    // Already handled before the loop. Without this case the word would count as
                    // the name of a screenshot.
                    case "wait":
                        break;
                    default:
                        // The capture has to wait until the frame is completely drawn. Without a
                        // folder the word has no other effect than this wait.
                        yield return WaitEndOfFrame.Instance;
                        if (_screenshotFolder is not null)
                            File.WriteAllBytes(Path.Combine(_screenshotFolder, $"{parts[1]}.png"), Screen.Capture().EncodePng());
                        break;
                }
            }
            _isDone = true;
        }

        private static void Race()
        {
            var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
            int track = catalog.FindTrack("Skarfjall")!.UniqueID;
            // Takes the first single race on this track, whichever the catalog lists first, and
            // throws if there is none.
            KivoRace race = catalog.Races.Values.First(race => race.GameMode == DunvikGameModes.Single && race.TrackUID == track);
            MainMenuRaceSelector.Instance.StartSinglePlayerMode(race.UniqueID, SegmentType.RaceStart, 1, GameDifficulty.Easy);
        }
    }

    private sealed class SlowLine : DelegatingHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            // Only paths below the download address are slowed or interrupted. The game's other
            // requests pass unchanged.
            bool isContent = request.RequestUri!.AbsolutePath.StartsWith(Network.ServiceAddress.Downloads, StringComparison.Ordinal);
            if (isContent && _isBroken)
                throw new HttpRequestException("The connection is interrupted");
            HttpResponseMessage reply = await base.SendAsync(request, abort);
            // Only a GET has a body worth slowing. A HEAD request, for example, gets its reply
            // directly.
            if (!isContent || request.Method != HttpMethod.Get)
                return reply;
            // The length must be read before the content is replaced. The new content starts
            // without headers and can't work out a length from a stream that doesn't seek, so
            // progress could not be measured against a total.
            long? length = reply.Content.Headers.ContentLength;
            reply.Content = new StreamContent(new SlowStream(await reply.Content.ReadAsStreamAsync(abort)));
            reply.Content.Headers.ContentLength = length;
            return reply;
        }
    }

    private sealed class SlowStream(Stream source) : Stream
    {
        /// <summary>
        /// Pieces per second. More pieces make the progress smoother at the same speed.
        /// </summary>
        private const int Pieces = 10;

        public override bool CanRead => true;
        public override bool CanSeek => false;
        public override bool CanWrite => false;
        public override long Length => throw new NotSupportedException();
        public override long Position
        {
            get => throw new NotSupportedException();
            set => throw new NotSupportedException();
        }

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken abort = default)
        {
            // Each read waits 100 ms and then returns at most a tenth of a second's data. At 200
            // kilobytes per second that is 200 * 1000 / 10 = 20000 bytes. A smaller buffer or a
            // slow source lowers the real speed further.
            await Task.Delay(1000 / Pieces, abort);
            // Checked after the delay, so that a break during the wait already stops this piece.
            if (_isBroken)
                throw new IOException("The connection is interrupted");
            return await source.ReadAsync(buffer[..Math.Min(buffer.Length, _speed * 1000 / Pieces)], abort);
        }

        /// <summary>
        /// Only the asynchronous read above is supported. A synchronous read would get past the
        /// delay, so it throws.
        /// </summary>
        public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();

        public override void Flush() { }

        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

        public override void SetLength(long value) => throw new NotSupportedException();

        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

        protected override void Dispose(bool disposing)
        {
            // The stream owns its source: disposing the reply's content also closes the real
            // download.
            if (disposing)
                source.Dispose();
            base.Dispose(disposing);
        }
    }
}
