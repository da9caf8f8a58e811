namespace Zorvik.Localization;

// Texts that are needed before any others are loaded.
public static partial class LocalizationTools
{
    /// <summary>The columns of the built-in texts.</summary>
    public enum StaticLanguage
    {
        fra = 0,
        eng = 1,
        ger = 2,
        spa = 3,
        ita = 4,
        rus = 5,
        chi = 6,
    }

    internal static readonly Dictionary<string, string[]> STATIC_LOCALIZED_STRINGS = new()
    {
        ["USERMESSAGE_LOCALFILESUPDATE"] =
        [
            "Mise à jour des fichiers locaux\u00A0: %%itemAmount%%/%%count%%",
            "Updating local data\u00A0: %%itemAmount%%/%%count%%",
            "Aktualisieren von lokalen Daten: %%itemAmount%%/%%count%%",
            "Actualizando datos locales\u00A0: %%itemAmount%%/%%count%%",
            "Caricamento dati locali: %%itemAmount%%/%%count%%",
            "Обновляем локальные данные: %%itemAmount%%/%%count%%",
            "更新本地数据 : %%itemAmount%%/%%count%%",
        ],
        ["COMMON_CONFIRM"] = ["D'accord", "Okay", "Okay", "OK", "OK", "Ясно", "好的"],
        ["COMMON_CONTACT"] =
        [
            "Contacter le support",
            "Contact Support",
            "Support kontaktieren",
            "Contactar soporte",
            "Contatta il supporto",
            "Служба поддержки",
            "联系客服",
        ],
        ["COMMON_INFORMATIONS"] = ["Informations", "Info", "Infos", "Información", "Info", "Инфо", "信息"],
        ["COMMON_QUIT"] = ["Quitter", "Quit", "Verlassen", "Salir", "Esci", "Выйти", "Quit"],
        ["COMMON_RECONNECT"] = ["Reconnexion", "Reconnect", "Neu verbinden", "Reconectar", "Riconnetti", "Переподключить", "Reconnect"],
        ["ERROR_TITLE"] = ["Erreur", "Error", "Fehler", "Error", "Errore", "Ошибка", "Error"],
        ["MENUERROR_WAITINGMESSAGE"] =
        [
            "Connexion au serveur…",
            "Connecting to server…",
            "Verbindung zum Server ...",
            "Conectando con el servidor…",
            "Connessione al server in corso...",
            "Подключение к серверу...",
            "连接到服务器…",
        ],
        ["ERRORS_CONNECTION_NETWORK_ERROR"] =
        [
            "Impossible d'établir la connexion avec le serveur. Veuillez activer le Wifi ou désactiver le mode avion de votre appareil.",
            "A connection with the servers cannot be established. Please disable airplane mode or enable Wifi.",
            "Es konnte keine Verbindung mit den Servern hergestellt werden. Bitte schalte den Flugzeugmodus aus oder aktiviere WLAN.",
            "No puede establecerse una conexión con los servidores. Por favor, desactive el modo avión o conéctese a una red Wifi.",
            "Impossibile stabilire una connessione con i server. Per favore disabilita la modalità aereo o attiva il Wi-Fi.",
            "Не удается установить соединение с серверами. Отключите авиарежим или включите Wi-Fi.",
            "无法连接服务器。请关闭飞行模式或打开Wifi。",
        ],
        ["ERRORS_NEWVERSION_NETWORK_ERROR"] =
        [
            "Une mise à jour de Kivo® Racing est disponible\u00A0!\n\nMerci de la télécharger pour continuer à jouer\u00A0!",
            "An update is available for Kivo® Racing!\n\nPlease download it to continue playing!",
            "Es ist ein Update für Kivo® Racing verfügbar!\n\nBitte lade es herunter, um das Spiel fortzusetzen!",
            "Una nueva actualización de Kivo® Racing está disponible.\n\n¡Descárgala para seguir jugando!",
            "È disponibile un aggiornamento per Kivo® Racing!\n\nScaricalo per continuare a giocare!",
            "Вышло обновление для Kivo® Racing!\n\nЗагрузите его, чтобы продолжить игру!",
            "Kivo® Racing有新的更新！\n\n请下载更新继续游戏！",
        ],
        ["ERRORS_OBSOLETE_HARDWARE"] =
        [
            "Kivo® Racing ne peut pas fonctionner sur %%deviceModel%%. Merci de consulter notre forum afin d'accéder à la "
                + "liste des appareils compatibles.",
            "Unfortunately, Kivo® Racing can't run properly on %%deviceModel%%. Please see the Kivo® Racing forum for the "
                + "current list of compatible devices.",
            "Leider läuft Kivo® Racing nicht auf deinem %%deviceModel%%. Im Forum von Kivo® Racing findest du eine aktuelle "
                + "Liste der unterstützten Geräte.",
            "Desgraciadamente, Kivo® Racing no puede funcionar adecuadamente en %%deviceModel%%. Por favor, compruebe en el "
                + "foro de Kivo® Racing la lista actualizada de dispositivos compatibles.",
            "Sfortunatamente Kivo® Racing non funziona correttamente su %%deviceModel%%. Consulta l'elenco dei dispositivi "
                + "compatibili nel forum di Kivo® Racing.",
            "К сожалению, Kivo® Racing не работает на %%deviceModel%%. Актуальный список поддерживаемых устройств приведен "
                + "на форуме Kivo® Racing.",
            "抱歉，Kivo® Racing无法在%%deviceModel%%上正常运行。请登录Kivo® Racing论坛查看兼容设备。",
        ],
        ["ERRORS_MAINTENANCE_NETWORK_ERROR"] =
        [
            "Les serveurs sont en cours de maintenance.\n\nMerci de réessayer plus tard.",
            "Our servers are currently undergoing maintenance.\n\nPlease come back later.",
            "Unsere Server werden momentan gewartet.\n\nBitte versuche es später erneut.",
            "Nuestros servidores están actualmente en mantenimiento.\n\nPor favor, vuelve más tarde.",
            "Al momento i nostri server sono in fase di manutenzione.\n\nTorna più tardi.",
            "Идет обслуживание серверов.\n\nВозвращайтесь попозже.",
            "服务器正在维护中。\n\n请稍后再来。",
        ],
        ["ERRORS_SERVER_DOWN"] =
        [
            "Les serveurs sont en cours de maintenance. Merci de réessayer plus tard.",
            "Our servers are currently undergoing maintenance. Please come back later",
            "Unsere Server werden momentan gewartet. Bitte versuche es später erneut",
            "Nuestros servidores están actualmente en mantenimiento. Por favor, vuelve más tarde.",
            "Al momento i nostri server sono in fase di manutenzione. Torna più tardi",
            "Идет обслуживание серверов. Возвращайтесь попозже",
            "服务器正在维护中。请稍后再来",
        ],
        ["ERRORS_SERVER_UPDATE"] =
        [
            "Les serveurs sont en train d'être mis à jour. Merci de réessayer plus tard.",
            "Our servers are currently undergoing maintenance. Please come back later",
            "Unsere Server werden momentan gewartet. Bitte versuche es später erneut",
            "Nuestros servidores están actualmente en mantenimiento. Por favor, vuelve más tarde.",
            "Al momento i nostri server sono in fase di manutenzione. Torna più tardi",
            "Идет обслуживание серверов. Возвращайтесь попозже",
            "服务器正在维护中。请稍后再来",
        ],
        ["ERRORS_DATABASE_CORRUPTED"] =
        [
            "La base de données locale est corrompue",
            "The local database is corrupted",
            "Die lokale Datenbank ist beschädigt",
            "La base de datos local está dañada",
            "Il database locale è danneggiato",
            "Локальная база данных повреждена",
            "本地数据库已损坏",
        ],
        ["ERRORS_LOGIN_MIGRATION"] =
        [
            "Impossible de migrer votre profil",
            "Failed to migrate your player profile",
            "Failed to migrate your player profile",
            "Failed to migrate your player profile",
            "Failed to migrate your player profile",
            "Failed to migrate your player profile",
            "Failed to migrate your player profile",
        ],
        ["ERRORS_ALREADY_USED_ACCOUNT_ERROR"] =
        [
            "Votre compte est déjà connecté",
            "Your account is already logged in",
            "Dein Konto ist bereits eingeloggt",
            "Ya has iniciado sesión en tu cuenta",
            "Hai già effettuato l'accesso con il tuo account",
            "Учётная запись уже используется",
            "Your account is already logged in",
        ],
        ["ERRORS_DEACTIVATED_ACCOUNT_ERROR"] =
        [
            "Votre compte a été désactivé",
            "Your account has been deactivated",
            "Dein Konto wurde deaktiviert",
            "Tu cuenta está desactivada",
            "Il tuo account è stato disattivato",
            "Учётная запись отключена",
            "Your account has been deactivated",
        ],
    };
}
