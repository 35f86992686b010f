namespace Bistro.GameServer;

/// Which rule answers which request of a logged-in player. A path may hold one variable part, "chefs/{chefId}/feed-free".
public sealed class PlayerRoutes
{
    private readonly List<Route> routes = [];

    public void Get(string path, int version, Func<Turn, object> answer) =>
        routes.Add(new("GET", version, path.Split('/'), (turn, _, _) => answer(turn)));

    public void Get(string path, int version, Func<Turn, string, object> answer) =>
        routes.Add(new("GET", version, path.Split('/'), (turn, part, _) => answer(turn, part)));

    public void Post(string path, int version, Func<Turn, object> answer) =>
        routes.Add(new("POST", version, path.Split('/'), (turn, _, _) => answer(turn)));

    public void Post<TBody>(string path, int version, Func<Turn, TBody, object> answer) =>
        routes.Add(new("POST", version, path.Split('/'), (turn, _, request) => answer(turn, request.Read<TBody>())));

    internal object Answer(ApiPath path, ApiRequest request, Turn turn)
    {
        foreach (var route in routes)
            if (route.Method == request.Method && route.Version == path.Version && Matches(route.Path, path.Parts, out string? part))
                return route.Answer(turn, part, request);
        throw new RefusedException(404);
    }

    private static bool Matches(string[] route, string[] path, out string variablePart)
    {
        variablePart = "";
        if (route.Length != path.Length) return false;
        for (int i = 0; i < route.Length; i++)
        {
            if (route[i][0] == '{') variablePart = path[i];
            else if (route[i] != path[i]) return false;
        }
        return true;
    }

    private sealed record Route(string Method, int Version, string[] Path, Func<Turn, string, ApiRequest, object> Answer);
}
