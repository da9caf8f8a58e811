using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Banners about the connection and the servers, which don't interrupt the player.</summary>
internal sealed class Banners : IScreenTexts
{
    private const float Width = 560f;
    private const float Height = 64f;
    private const float MinBottom = 132f;
    private const float Gap = 12f;

    public static GameText[] Texts =>
        [
            new(
                "BANNER_RECONNECTION",
                "Reconnecting…",
                "Reconnexion…",
                "Verbindung wird wiederhergestellt …",
                "Reconectando…",
                "Riconnessione…"
            ),
            new(
                "BANNER_MAINTENANCE",
                "Server maintenance in %%remainingTime%%",
                "Maintenance des serveurs dans %%remainingTime%%",
                "Wartung der Server in %%remainingTime%%",
                "Mantenimiento de los servidores en %%remainingTime%%",
                "Manutenzione dei server tra %%remainingTime%%"
            ),
        ];

    /// <param name="holder">Always active, also while no banner is visible.</param>
    public static GSReconnectionIndicator Add(SceneObject holder, Canvas screen)
    {
        var banners = holder.AddComponent<GSReconnectionIndicator>();
        banners._canvas = screen;
        banners._animationCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        banners._animationDuration = 0.4f;
        banners._reconnectionGraphics = AddBanner(screen, "Reconnection", 1, UiStyle.Accent, "BANNER_RECONNECTION", out _);
        banners._maintenanceGraphics = AddBanner(
            screen,
            "Maintenance",
            0,
            UiStyle.Gold,
            "BANNER_MAINTENANCE",
            out banners._maintenanceLocalizedText
        );
        return banners;
    }

    /// <summary>Adds a banner. Its object fills the screen, because banners slide by the width of the screen.</summary>
    private static UiRect AddBanner(Canvas screen, string name, int row, Color color, string text, out LocalizedRichText words)
    {
        UiRect banner = UiKit.Box(screen, name).Fill();
        Image ground = UiKit
            .Panel(banner, UiStyle.Panel, UiStyle.Slant, name: "Ground")
            .At(UiAnchor.BottomLeft, -20f, MinBottom + row * (Height + Gap), Width + 20f, Height);
        UiKit.Shape(ground, null, color, "Mark").At(UiAnchor.MiddleRight, 0f, 0f, 10f, Height).Slant = UiStyle.Slant;
        words = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).Fill(60f, right: 36f).WithText(text).Localized();
        return banner;
    }
}
