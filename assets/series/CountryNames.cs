using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Series;

/// <summary>The names of all countries with a flag.</summary>
internal sealed class CountryNames : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("COMMON_COUNTRY_NAME_AR", "Argentina", "Argentine", "Argentinien", "Argentina", "Argentina"),
            new("COMMON_COUNTRY_NAME_AU", "Australia", "Australie", "Australien", "Australia", "Australia"),
            new("COMMON_COUNTRY_NAME_BE", "Belgium", "Belgique", "Belgien", "Bélgica", "Belgio"),
            new("COMMON_COUNTRY_NAME_BR", "Brazil", "Brésil", "Brasilien", "Brasil", "Brasile"),
            new("COMMON_COUNTRY_NAME_CA", "Canada", "Canada", "Kanada", "Canadá", "Canada"),
            new("COMMON_COUNTRY_NAME_CL", "Chile", "Chili", "Chile", "Chile", "Cile"),
            new("COMMON_COUNTRY_NAME_CN", "China", "Chine", "China", "China", "Cina"),
            new("COMMON_COUNTRY_NAME_DE", "Germany", "Allemagne", "Deutschland", "Alemania", "Germania"),
            new("COMMON_COUNTRY_NAME_DK", "Denmark", "Danemark", "Dänemark", "Dinamarca", "Danimarca"),
            new("COMMON_COUNTRY_NAME_ES", "Spain", "Espagne", "Spanien", "España", "Spagna"),
            new("COMMON_COUNTRY_NAME_FI", "Finland", "Finlande", "Finnland", "Finlandia", "Finlandia"),
            new("COMMON_COUNTRY_NAME_FR", "France", "France", "Frankreich", "Francia", "Francia"),
            new("COMMON_COUNTRY_NAME_GB", "Great Britain", "Grande-Bretagne", "Großbritannien", "Gran Bretaña", "Gran Bretagna"),
            new("COMMON_COUNTRY_NAME_GR", "Greece", "Grèce", "Griechenland", "Grecia", "Grecia"),
            new("COMMON_COUNTRY_NAME_IE", "Ireland", "Irlande", "Irland", "Irlanda", "Irlanda"),
            new("COMMON_COUNTRY_NAME_IL", "Israel", "Israël", "Israel", "Israel", "Israele"),
            new("COMMON_COUNTRY_NAME_IN", "India", "Inde", "Indien", "India", "India"),
            new("COMMON_COUNTRY_NAME_IS", "Iceland", "Islande", "Island", "Islandia", "Islanda"),
            new("COMMON_COUNTRY_NAME_IT", "Italy", "Italie", "Italien", "Italia", "Italia"),
            new("COMMON_COUNTRY_NAME_JP", "Japan", "Japon", "Japan", "Japón", "Giappone"),
            new("COMMON_COUNTRY_NAME_KE", "Kenya", "Kenya", "Kenia", "Kenia", "Kenya"),
            new("COMMON_COUNTRY_NAME_KR", "South Korea", "Corée du Sud", "Südkorea", "Corea del Sur", "Corea del Sud"),
            new("COMMON_COUNTRY_NAME_MX", "Mexico", "Mexique", "Mexiko", "México", "Messico"),
            new("COMMON_COUNTRY_NAME_NG", "Nigeria", "Nigeria", "Nigeria", "Nigeria", "Nigeria"),
            new("COMMON_COUNTRY_NAME_NL", "Netherlands", "Pays-Bas", "Niederlande", "Países Bajos", "Paesi Bassi"),
            new("COMMON_COUNTRY_NAME_NO", "Norway", "Norvège", "Norwegen", "Noruega", "Norvegia"),
            new("COMMON_COUNTRY_NAME_NZ", "New Zealand", "Nouvelle-Zélande", "Neuseeland", "Nueva Zelanda", "Nuova Zelanda"),
            new("COMMON_COUNTRY_NAME_PL", "Poland", "Pologne", "Polen", "Polonia", "Polonia"),
            new("COMMON_COUNTRY_NAME_PT", "Portugal", "Portugal", "Portugal", "Portugal", "Portogallo"),
            new("COMMON_COUNTRY_NAME_RO", "Romania", "Roumanie", "Rumänien", "Rumanía", "Romania"),
            new("COMMON_COUNTRY_NAME_SE", "Sweden", "Suède", "Schweden", "Suecia", "Svezia"),
            new("COMMON_COUNTRY_NAME_TR", "Türkiye", "Turquie", "Türkei", "Turquía", "Turchia"),
            new("COMMON_COUNTRY_NAME_US", "United States", "États-Unis", "USA", "Estados Unidos", "Stati Uniti"),
            new("COMMON_COUNTRY_NAME_ZA", "South Africa", "Afrique du Sud", "Südafrika", "Sudáfrica", "Sudafrica"),
        ];
}
