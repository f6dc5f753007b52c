/*
 * Turns a text table of time zones into a dictionary from zone name to offset from UTC in
 * milliseconds. The data lives in the constant Zones, a number and some names to a line;
 * CreateUtcOffsetTable cuts it up, multiplies the minutes by MINUTE and stores the results in
 * utcOffsetTable_. That call has to come before the first lookup, since the dictionary starts out
 * empty. A zone gets one fixed number, so neither summer time nor a change of its rules over the
 * years shows in it. To correct a zone, edit the text; the code can stay as it is.
 */
using System.Globalization;

namespace java.native;

// Offsets of time zones in winter, for systems that don't know a zone or have no time zone data at all.
public static partial class JavaPlugin
{
    /// <summary>
    /// Milliseconds in a minute, which turn the minutes of Zones into the values of
    /// utcOffsetTable_. The largest number, 840 for Etc/GMT-14, becomes 50,400,000 and the
    /// smallest, -720 for Etc/GMT+12, becomes -43,200,000, so the products stay far inside the
    /// range of int. As the table counts whole minutes, an offset can't carry odd seconds:
    /// Asia/Riyadh87 gets exactly 187 × 60,000 = 11,220,000.
    /// </summary>
    private const int MINUTE = 60 * 1000;

    /// <summary>
    /// Milliseconds from UTC by zone name, positive to the east: Asia/Tokyo gets 32,400,000 and
    /// America/New_York -18,000,000. The readonly protects the reference, not the entries. Keys are
    /// compared character by character, so asia/tokyo isn't found, and a lookup must allow for
    /// names that aren't listed, because the indexer throws for them. A Dictionary must not be read
    /// while another thread writes to it, so the filling has to be over before lookups start.
    /// </summary>
    private static readonly Dictionary<string, int> utcOffsetTable_ = [];

    /// <summary>In each line the minutes from UTC, and the zones that have them.</summary>
    private const string Zones = """
        -720 Etc/GMT+12
        -660 Etc/GMT+11 Pacific/Midway Pacific/Niue Pacific/Pago_Pago Pacific/Samoa US/Samoa
        -600 America/Adak America/Atka Etc/GMT+10 HST Pacific/Honolulu Pacific/Johnston Pacific/Rarotonga Pacific/Tahiti
        -600 SystemV/HST10 US/Aleutian US/Hawaii
        -570 Pacific/Marquesas
        -540 AST America/Anchorage America/Juneau America/Nome America/Sitka America/Yakutat Etc/GMT+9 Pacific/Gambier SystemV/YST9
        -540 SystemV/YST9YDT US/Alaska
        -480 America/Dawson America/Ensenada America/Los_Angeles America/Metlakatla America/Santa_Isabel America/Tijuana
        -480 America/Vancouver America/Whitehorse Canada/Pacific Canada/Yukon Etc/GMT+8 Mexico/BajaNorte PST PST8PDT
        -480 Pacific/Pitcairn SystemV/PST8 SystemV/PST8PDT US/Pacific US/Pacific-New
        -420 America/Boise America/Cambridge_Bay America/Chihuahua America/Creston America/Dawson_Creek America/Denver
        -420 America/Edmonton America/Hermosillo America/Inuvik America/Mazatlan America/Ojinaga America/Phoenix America/Shiprock
        -420 America/Yellowknife Canada/Mountain Etc/GMT+7 MST MST7MDT Mexico/BajaSur Navajo PNT SystemV/MST7 SystemV/MST7MDT
        -420 US/Arizona US/Mountain
        -360 America/Bahia_Banderas America/Belize America/Chicago America/Costa_Rica America/El_Salvador America/Guatemala
        -360 America/Indiana/Knox America/Indiana/Tell_City America/Knox_IN America/Managua America/Matamoros America/Menominee
        -360 America/Merida America/Mexico_City America/Monterrey America/North_Dakota/Beulah America/North_Dakota/Center
        -360 America/North_Dakota/New_Salem America/Rainy_River America/Rankin_Inlet America/Regina America/Resolute
        -360 America/Swift_Current America/Tegucigalpa America/Winnipeg CST CST6CDT Canada/Central Canada/East-Saskatchewan
        -360 Canada/Saskatchewan Etc/GMT+6 Mexico/General Pacific/Galapagos SystemV/CST6 SystemV/CST6CDT US/Central
        -360 US/Indiana-Starke
        -300 America/Atikokan America/Bogota America/Cancun America/Cayman America/Coral_Harbour America/Detroit America/Eirunepe
        -300 America/Fort_Wayne America/Guayaquil America/Havana America/Indiana/Indianapolis America/Indiana/Marengo
        -300 America/Indiana/Petersburg America/Indiana/Vevay America/Indiana/Vincennes America/Indiana/Winamac
        -300 America/Indianapolis America/Iqaluit America/Jamaica America/Kentucky/Louisville America/Kentucky/Monticello
        -300 America/Lima America/Louisville America/Montreal America/Nassau America/New_York America/Nipigon America/Panama
        -300 America/Pangnirtung America/Port-au-Prince America/Porto_Acre America/Rio_Branco America/Thunder_Bay America/Toronto
        -300 Brazil/Acre Canada/Eastern Chile/EasterIsland Cuba EST EST5EDT Etc/GMT+5 IET Jamaica Pacific/Easter SystemV/EST5
        -300 SystemV/EST5EDT US/East-Indiana US/Eastern US/Michigan
        -270 America/Caracas
        -240 America/Anguilla America/Antigua America/Aruba America/Asuncion America/Barbados America/Blanc-Sablon
        -240 America/Boa_Vista America/Campo_Grande America/Cuiaba America/Curacao America/Dominica America/Glace_Bay
        -240 America/Goose_Bay America/Grand_Turk America/Grenada America/Guadeloupe America/Guyana America/Halifax
        -240 America/Kralendijk America/La_Paz America/Lower_Princes America/Manaus America/Marigot America/Martinique
        -240 America/Moncton America/Montserrat America/Port_of_Spain America/Porto_Velho America/Puerto_Rico America/Santo_Domingo
        -240 America/St_Barthelemy America/St_Kitts America/St_Lucia America/St_Thomas America/St_Vincent America/Thule
        -240 America/Tortola America/Virgin Atlantic/Bermuda Brazil/West Canada/Atlantic Etc/GMT+4 PRT SystemV/AST4 SystemV/AST4ADT
        -210 America/St_Johns CNT Canada/Newfoundland
        -180 AGT America/Araguaina America/Argentina/Buenos_Aires America/Argentina/Catamarca America/Argentina/ComodRivadavia
        -180 America/Argentina/Cordoba America/Argentina/Jujuy America/Argentina/La_Rioja America/Argentina/Mendoza
        -180 America/Argentina/Rio_Gallegos America/Argentina/Salta America/Argentina/San_Juan America/Argentina/San_Luis
        -180 America/Argentina/Tucuman America/Argentina/Ushuaia America/Bahia America/Belem America/Buenos_Aires America/Catamarca
        -180 America/Cayenne America/Cordoba America/Fortaleza America/Godthab America/Jujuy America/Maceio America/Mendoza
        -180 America/Miquelon America/Montevideo America/Paramaribo America/Recife America/Rosario America/Santarem
        -180 America/Santiago America/Sao_Paulo Antarctica/Palmer Antarctica/Rothera Atlantic/Stanley BET Brazil/East
        -180 Chile/Continental Etc/GMT+3
        -120 America/Noronha Atlantic/South_Georgia Brazil/DeNoronha Etc/GMT+2
        -60 America/Scoresbysund Atlantic/Azores Atlantic/Cape_Verde Etc/GMT+1
        0 Africa/Abidjan Africa/Accra Africa/Bamako Africa/Banjul Africa/Bissau Africa/Casablanca Africa/Conakry Africa/Dakar
        0 Africa/El_Aaiun Africa/Freetown Africa/Lome Africa/Monrovia Africa/Nouakchott Africa/Ouagadougou Africa/Sao_Tome
        0 Africa/Timbuktu America/Danmarkshavn Antarctica/Troll Atlantic/Canary Atlantic/Faeroe Atlantic/Faroe Atlantic/Madeira
        0 Atlantic/Reykjavik Atlantic/St_Helena Eire Etc/GMT Etc/GMT+0 Etc/GMT-0 Etc/GMT0 Etc/Greenwich Etc/UCT Etc/UTC
        0 Etc/Universal Etc/Zulu Europe/Belfast Europe/Dublin Europe/Guernsey Europe/Isle_of_Man Europe/Jersey Europe/Lisbon
        0 Europe/London GB GB-Eire GMT GMT0 Greenwich Iceland Portugal UCT UTC Universal WET Zulu
        60 Africa/Algiers Africa/Bangui Africa/Brazzaville Africa/Ceuta Africa/Douala Africa/Kinshasa Africa/Lagos
        60 Africa/Libreville Africa/Luanda Africa/Malabo Africa/Ndjamena Africa/Niamey Africa/Porto-Novo Africa/Tunis
        60 Africa/Windhoek Arctic/Longyearbyen Atlantic/Jan_Mayen CET ECT Etc/GMT-1 Europe/Amsterdam Europe/Andorra
        60 Europe/Belgrade Europe/Berlin Europe/Bratislava Europe/Brussels Europe/Budapest Europe/Busingen Europe/Copenhagen
        60 Europe/Gibraltar Europe/Ljubljana Europe/Luxembourg Europe/Madrid Europe/Malta Europe/Monaco Europe/Oslo Europe/Paris
        60 Europe/Podgorica Europe/Prague Europe/Rome Europe/San_Marino Europe/Sarajevo Europe/Skopje Europe/Stockholm
        60 Europe/Tirane Europe/Vaduz Europe/Vatican Europe/Vienna Europe/Warsaw Europe/Zagreb Europe/Zurich MET Poland
        120 ART Africa/Blantyre Africa/Bujumbura Africa/Cairo Africa/Gaborone Africa/Harare Africa/Johannesburg Africa/Kigali
        120 Africa/Lubumbashi Africa/Lusaka Africa/Maputo Africa/Maseru Africa/Mbabane Africa/Tripoli Asia/Amman Asia/Beirut
        120 Asia/Damascus Asia/Gaza Asia/Hebron Asia/Istanbul Asia/Jerusalem Asia/Nicosia Asia/Tel_Aviv CAT EET Egypt Etc/GMT-2
        120 Europe/Athens Europe/Bucharest Europe/Chisinau Europe/Helsinki Europe/Istanbul Europe/Kaliningrad Europe/Kiev
        120 Europe/Mariehamn Europe/Nicosia Europe/Riga Europe/Sofia Europe/Tallinn Europe/Tiraspol Europe/Uzhgorod Europe/Vilnius
        120 Europe/Zaporozhye Israel Libya Turkey
        180 Africa/Addis_Ababa Africa/Asmara Africa/Asmera Africa/Dar_es_Salaam Africa/Djibouti Africa/Juba Africa/Kampala
        180 Africa/Khartoum Africa/Mogadishu Africa/Nairobi Antarctica/Syowa Asia/Aden Asia/Baghdad Asia/Bahrain Asia/Kuwait
        180 Asia/Qatar Asia/Riyadh EAT Etc/GMT-3 Europe/Minsk Europe/Moscow Europe/Simferopol Europe/Volgograd Indian/Antananarivo
        180 Indian/Comoro Indian/Mayotte W-SU
        187 Asia/Riyadh87 Asia/Riyadh88 Asia/Riyadh89 Mideast/Riyadh87 Mideast/Riyadh88 Mideast/Riyadh89
        210 Asia/Tehran Iran
        240 Asia/Baku Asia/Dubai Asia/Muscat Asia/Tbilisi Asia/Yerevan Etc/GMT-4 Europe/Samara Indian/Mahe Indian/Mauritius
        240 Indian/Reunion NET
        270 Asia/Kabul
        300 Antarctica/Mawson Asia/Aqtau Asia/Aqtobe Asia/Ashgabat Asia/Ashkhabad Asia/Dushanbe Asia/Karachi Asia/Oral
        300 Asia/Samarkand Asia/Tashkent Asia/Yekaterinburg Etc/GMT-5 Indian/Kerguelen Indian/Maldives PLT
        330 Asia/Calcutta Asia/Colombo Asia/Kolkata IST
        345 Asia/Kathmandu Asia/Katmandu
        360 Antarctica/Vostok Asia/Almaty Asia/Bishkek Asia/Dacca Asia/Dhaka Asia/Kashgar Asia/Novosibirsk Asia/Omsk
        360 Asia/Qyzylorda Asia/Thimbu Asia/Thimphu Asia/Urumqi BST Etc/GMT-6 Indian/Chagos
        390 Asia/Rangoon Indian/Cocos
        420 Antarctica/Davis Asia/Bangkok Asia/Ho_Chi_Minh Asia/Hovd Asia/Jakarta Asia/Krasnoyarsk Asia/Novokuznetsk
        420 Asia/Phnom_Penh Asia/Pontianak Asia/Saigon Asia/Vientiane Etc/GMT-7 Indian/Christmas VST
        480 Antarctica/Casey Asia/Brunei Asia/Chita Asia/Choibalsan Asia/Chongqing Asia/Chungking Asia/Harbin Asia/Hong_Kong
        480 Asia/Irkutsk Asia/Kuala_Lumpur Asia/Kuching Asia/Macao Asia/Macau Asia/Makassar Asia/Manila Asia/Shanghai
        480 Asia/Singapore Asia/Taipei Asia/Ujung_Pandang Asia/Ulaanbaatar Asia/Ulan_Bator Australia/Perth Australia/West CTT
        480 Etc/GMT-8 Hongkong PRC Singapore
        525 Australia/Eucla
        540 Asia/Dili Asia/Jayapura Asia/Khandyga Asia/Pyongyang Asia/Seoul Asia/Tokyo Asia/Yakutsk Etc/GMT-9 JST Japan
        540 Pacific/Palau ROK
        570 ACT Australia/Adelaide Australia/Broken_Hill Australia/Darwin Australia/North Australia/South Australia/Yancowinna
        600 AET Antarctica/DumontDUrville Asia/Magadan Asia/Sakhalin Asia/Ust-Nera Asia/Vladivostok Australia/ACT
        600 Australia/Brisbane Australia/Canberra Australia/Currie Australia/Hobart Australia/Lindeman Australia/Melbourne
        600 Australia/NSW Australia/Queensland Australia/Sydney Australia/Tasmania Australia/Victoria Etc/GMT-10 Pacific/Chuuk
        600 Pacific/Guam Pacific/Port_Moresby Pacific/Saipan Pacific/Truk Pacific/Yap
        630 Australia/LHI Australia/Lord_Howe
        660 Antarctica/Macquarie Asia/Srednekolymsk Etc/GMT-11 Pacific/Bougainville Pacific/Efate Pacific/Guadalcanal
        660 Pacific/Kosrae Pacific/Noumea Pacific/Pohnpei Pacific/Ponape SST
        690 Pacific/Norfolk
        720 Antarctica/McMurdo Antarctica/South_Pole Asia/Anadyr Asia/Kamchatka Etc/GMT-12 Kwajalein NST NZ Pacific/Auckland
        720 Pacific/Fiji Pacific/Funafuti Pacific/Kwajalein Pacific/Majuro Pacific/Nauru Pacific/Tarawa Pacific/Wake
        720 Pacific/Wallis
        765 NZ-CHAT Pacific/Chatham
        780 Etc/GMT-13 MIT Pacific/Apia Pacific/Enderbury Pacific/Fakaofo Pacific/Tongatapu
        840 Etc/GMT-14 Pacific/Kiritimati
        """;

    /// <summary>
    /// Adds or overwrites entries and clears none, so a second call leaves the same table. Zone
    /// names are taken literally, signs included: Etc/GMT+5 stands at -300 because the Etc names
    /// count hours west of Greenwich as positive, and the number must not be turned round to match
    /// the name. Short names have one meaning each: BST is 360, the time of Bangladesh and not
    /// British summer time, and IST is 330, the time of India.
    /// </summary>
    private static void CreateUtcOffsetTable()
    {
        // The raw string drops the indentation set by its closing quotes and the line break before
        // them, so each line begins with its number and no empty line follows the last. The other
        // line breaks are those of the source file, which must therefore be saved with bare line
        // feeds: with a carriage return before each, the last name of a line would keep that
        // character and no longer match its zone.
        foreach (string line in Zones.Split('\n'))
        {
            // Word 0 is the offset, the rest are names. Split doesn't merge neighbouring spaces,
            // so words must stand exactly one space apart: a second space between names would add
            // an entry with an empty name, and a space before the number would hand int.Parse an
            // empty word, which throws. Lines don't depend on one another; a long list goes on in
            // a new line that repeats the number, as the two lines of -600 do.
            string[] words = line.Split(' ');
            // AsSpan(1) skips the number without copying the array; for an empty line or a number
            // alone the span is empty, and nothing is parsed or added. The line of 330 has four
            // names, so it makes four entries of 19,800,000. Assigning through the indexer lets a
            // name that is listed twice keep its last value, where Add would throw. The invariant
            // culture reads the minus of -210 whatever the system's language, as some cultures use
            // another character for it.
            foreach (string zone in words.AsSpan(1)) utcOffsetTable_[zone] = int.Parse(words[0], CultureInfo.InvariantCulture) * MINUTE;
        }
    }
}
