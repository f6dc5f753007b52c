/*
 * Builds the address of a request from a script's name and its parameters, and makes such an
 * address readable again. MakeUrl adds the common parameters, chooses the host and path, then
 * packs the query into _1 with its checksum in _2; a body gets its checksum in _3. DecodeUrl
 * undoes the packing with the same QueryKey, so a change to the order of the encoding steps must
 * be made in both.
 */
using System.Text;
using System.Text.RegularExpressions;
using java.net;

namespace lumet.tarn.system;

// Addresses of requests. The query is scrambled and has checksums, by which the server knows whether it has arrived whole.
public abstract partial class LumetBase
{
    private const int LogLevel = 222;

    [GeneratedRegex("/gm[0-9]+/cgi/")]
    private static partial Regex ProductPath { get; }

    /// <summary>
    /// Keyed by the script's name as GetScriptName returns it, without path or extension; other
    /// scripts get LogLevel.
    /// </summary>
    private readonly Dictionary<string, int> cgiLogLevel_ = [];

    private static byte[] QueryKey => Deployment.QueryKey == "" ? [0] : Convert.FromHexString(Deployment.QueryKey);

    /// <summary>One parameter, or nothing for an empty value.</summary>
    public static string MakeQuery(string query, string? param)
    {
        param = param?.Replace("\b", "");
        if (string.IsNullOrEmpty(param)) return "";
        // Callers may leave out the separators: "c" with "JP" gives "&c=JP", just as "&c=" does.
        if (!query.StartsWith('&')) query = "&" + query;
        if (!query.EndsWith('=')) query += "=";
        return query + URLEncoder.Encode(param);
    }

    public static string MakeQuery(string query, int param) => MakeQuery(query, param.ToString());

    public string MakeUrl(string cgi) => MakeUrl(cgi, null);
    public string MakeUrl(string cgi, byte[]? send) => MakeUrl(this, appliVersion_, userId_, host_, cgi, send);

    /// <summary>An override may send requests to another address.</summary>
    protected virtual string Proc_changeUrl(string url, string cgi) => url;

    public static string MakeUrl(LumetBase? client, int appliVersion, string userId, string host, string cgi, byte[]? send)
    {
        string site = "";
        if (cgi.StartsWith("http://", StringComparison.Ordinal) || cgi.StartsWith("https://", StringComparison.Ordinal))
        {
            // The site ends at the last slash of the whole text, so a slash within a parameter
            // must be encoded, as MakeQuery does.
            int slash = cgi.LastIndexOf('/') + 1;
            (site, cgi) = (cgi[..slash], cgi[slash..]);
        }
        string script = GetScriptName(cgi), query = "";
        // Without a question mark the query starts at the first ampersand, since callers append
        // the results of MakeQuery directly to the script's name.
        int at = cgi.IndexOf('?') is var mark and >= 0 ? mark : cgi.IndexOf('&');
        // The leading ampersand lets Add find the first parameter too, as it searches for keys
        // such as "&pid=".
        if (at >= 0) (cgi, query) = (cgi[..at], "&" + cgi[(at + 1)..]);
        Add("&pid=", Config.PID.ToString());
        Add("&ver=", appliVersion.ToString());
        Add("&userid=", userId);
        Add("&pkg=", GetPackageName());
        query = query.Replace("&&", "&").TrimStart('&');

        // A full address keeps its site, and a path that already names a product directory only
        // gets the host. A bare name gets the directory as well: with PID 7 on Android, time.php
        // follows the host as android/gm7/cgi/time.php.
        string url = site != "" ? site + cgi : ProductPath.IsMatch(cgi) ? host + cgi
            : host + (Config.APPLI_TYPE is Config.APPLITYPE_ANDROID or Config.APPLITYPE_IPHONE ? "android" : "") + "/gm" + Config.PID + "/cgi/" + cgi;
        if (site == "" && client != null) url = client.Proc_changeUrl(url, cgi);

        string tail = "";
        if (query != "")
        {
            byte[] bytes = Encoding.UTF8.GetBytes(query);
            Encrypter.Encode(bytes, QueryKey);
            string text = Base64.Encode(bytes);
            // The checksum covers the Base64 text before it is encoded for the address, not the
            // readable query.
            tail = "_1=" + URLEncoder.Encode(text) + "&_2=" + MD5.GetValue(Encoding.UTF8.GetBytes(text));
        }
        if (send != null) tail += "&_3=" + MD5.GetValue(send);
        int level = client?.cgiLogLevel_.GetValueOrDefault(script, LogLevel) ?? LogLevel;
        tail += "&hl=" + (Language.Japanese() ? "ja" : "en") + "&log=" + level + "&pkg=" + GetPackageName();
        return url + "?" + tail.TrimStart('&');

        void Add(string key, string value)
        {
            // A value that the caller has given wins over the common one, and an empty user id
            // adds nothing.
            if (!query.Contains(key)) query += MakeQuery(key, value);
        }
    }

    private static string GetScriptName(string cgi)
    {
        int end = cgi.IndexOf(".php", StringComparison.Ordinal);
        if (end < 0) end = cgi.IndexOf(".cgi", StringComparison.Ordinal);
        // The search for the slash runs backwards from the extension, so com/cgi/coin.php gives
        // "coin". Without an extension the text is returned unchanged.
        return end < 0 ? cgi : cgi[(cgi.LastIndexOf('/', end) + 1)..end];
    }

    /// <summary>An address of <see cref="MakeUrl(string)"/> with its query readable again.</summary>
    public static string DecodeUrl(string url)
    {
        int start = url.IndexOf("_1=", StringComparison.Ordinal);
        if (start >= 0)
        {
            int end = url.IndexOf('&', start) is var next and >= 0 ? next : url.Length;
            byte[] bytes = Base64.Decode(URLDecoder.Decode(url[(start + 3)..end])) ?? [];
            Encrypter.Decode(bytes, QueryKey);
            url = url[..start] + Encoding.UTF8.GetString(bytes) + url[end..];
        }
        // Comes after the unpacking, because the values inside the packed query were encoded one
        // by one by MakeQuery.
        url = URLDecoder.Decode(url);
        int mark = url.IndexOf('?');
        List<string> kept = [];
        foreach (string parameter in url[(mark + 1)..].Split('&'))
            if (!kept.Contains(parameter) && !parameter.StartsWith("_2=") && !parameter.StartsWith("hl=") && !parameter.StartsWith("log="))
                kept.Add(parameter);
        return url[..mark] + "?" + string.Join('&', kept);
    }
}
