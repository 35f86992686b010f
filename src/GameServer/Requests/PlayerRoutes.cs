namespace Bistro.GameServer;

/// <summary>
/// Knows which rule answers which request of a logged-in player. A path may have variable parts, which are given to the rule in their
/// order: "chefs/{chefId}/feed-free", "team/search?q={text}". If several paths match, the one with fewer variables is used.
/// </summary>
public abstract class PlayerRoutes
{
    private readonly List<Route> routes = [];

    /// <summary>All requests that a player's game may send, such as "POST v1 chefs/*/skin".</summary>
    public IEnumerable<string> Paths =>
        routes.Select(route => $"{route.Method} v{route.Version} {string.Join('/', route.Words.Select(word => word ?? "*"))}");

    public void Get(string path, int version, Func<Turn, object> answer) => Add("GET", path, version, (turn, _, _) => answer(turn));

    public void Get(string path, int version, Func<Turn, string, object> answer) =>
        Add("GET", path, version, (turn, parts, _) => answer(turn, parts[0]));

    public void Get(string path, int version, Func<Turn, string, string, object> answer) =>
        Add("GET", path, version, (turn, parts, _) => answer(turn, parts[0], parts[1]));

    /// <summary>
    /// Adds a request that asks for the present state. If it is repeated, the rule works out a new answer, while all other requests get
    /// their first answer again. The rule gets the request's id, by which it recognises a repetition.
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

    /// <summary>Adds a request whose body is passed to the rule as a text.</summary>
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

    /// <summary>The path of a request, with the rule that answers it. A null in Words stands for a variable part.</summary>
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
