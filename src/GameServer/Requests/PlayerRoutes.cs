namespace Bistro.GameServer;

/// <summary>
/// Which rule answers which request of a logged-in player. Variable parts are handed to the rule in their order:
/// "chefs/{chefId}/feed-free", "team/search?q={text}". A fixed word wins over a variable, so "team/leave" is no team's id.
/// </summary>
public abstract class PlayerRoutes
{
    private readonly List<Route> routes = [];

    /// <summary>All that a player's game may ask for, such as "POST v1 chefs/*/skin".</summary>
    public IEnumerable<string> Paths =>
        routes.Select(route => $"{route.Method} v{route.Version} {string.Join('/', route.Words.Select(word => word ?? "*"))}");

    public void Get(string path, int version, Func<Turn, object> answer) => Add("GET", path, version, (turn, _, _) => answer(turn));

    public void Get(string path, int version, Func<Turn, string, object> answer) =>
        Add("GET", path, version, (turn, parts, _) => answer(turn, parts[0]));

    public void Get(string path, int version, Func<Turn, string, string, object> answer) =>
        Add("GET", path, version, (turn, parts, _) => answer(turn, parts[0], parts[1]));

    /// <summary>
    /// Tells how things stand. When the question comes again, because its answer was lost, the answer is a new one, while other
    /// requests get their first. The rule gets the request's id, by which it knows one that comes again.
    /// </summary>
    public void Ask(string path, int version, Func<Turn, string?, object> answer) =>
        Add("GET", path, version, (turn, _, request) => answer(turn, request.RequestId), isQuestion: true);

    public void Post(string path, int version, Func<Turn, object> answer) => Add("POST", path, version, (turn, _, _) => answer(turn));

    public void Post(string path, int version, Func<Turn, string, object> answer) =>
        Add("POST", path, version, (turn, parts, _) => answer(turn, parts[0]));

    public void Post<TBody>(string path, int version, Func<Turn, TBody, object> answer) =>
        Add("POST", path, version, (turn, _, request) => answer(turn, request.Read<TBody>()));

    public void Post<TBody>(string path, int version, Func<Turn, string, TBody, object> answer) =>
        Add("POST", path, version, (turn, parts, request) => answer(turn, parts[0], request.Read<TBody>()));

    /// <summary>For a body that is kept as it came.</summary>
    public void PostText(string path, int version, Func<Turn, string, object> answer) =>
        Add("POST", path, version, (turn, _, request) => answer(turn, request.Body));

    internal object Answer(ApiPath path, ApiRequest request, Turn turn)
    {
        var route = Find(path, request) ?? throw new RefusedException(404);
        return route.Answer(turn, route.VariablesOf(path), request);
    }

    internal bool IsQuestion(ApiPath path, ApiRequest request) => Find(path, request) is { IsQuestion: true };

    private Route? Find(ApiPath path, ApiRequest request) =>
        routes.Where(route => route.Fits(request.Method, path.Version, path.Parts)).MinBy(route => route.VariableCount);

    private void Add(
        string method, string path, int version, Func<Turn, string[], ApiRequest, object> answer, bool isQuestion = false)
    {
        string[] halves = path.Split('?');
        string?[] words = [.. halves[0].Split('/').Select(word => word[0] == '{' ? null : word)];
        if (routes.Exists(route => route.Method == method && route.Version == version && route.Words.SequenceEqual(words)))
            throw new InvalidOperationException($"Two rules answer {method} {path}.");
        routes.Add(new(method, version, words, halves is [_, var query] ? query.Split('=')[0] : null, answer, isQuestion));
    }

    /// <summary>A word that is null stands for a variable part.</summary>
    private sealed record Route(
        string Method, int Version, string?[] Words, string? QueryKey, Func<Turn, string[], ApiRequest, object> Answer, bool IsQuestion)
    {
        public int VariableCount => Words.Count(word => word == null);

        public bool Fits(string method, int version, string[] parts)
        {
            if (Method != method || Version != version || Words.Length != parts.Length) return false;
            for (int i = 0; i < parts.Length; i++)
                if (Words[i] != null && Words[i] != parts[i]) return false;
            return true;
        }

        public string[] VariablesOf(ApiPath path)
        {
            var variables = path.Parts.Where((_, i) => Words[i] == null);
            return [.. QueryKey == null ? variables : variables.Append(path.QueryValue(QueryKey))];
        }
    }
}
