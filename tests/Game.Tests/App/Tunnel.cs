using HoardQuest.Engine.Hosting;

namespace HoardQuest.Game.Tests.App;

/// <summary>
/// Cuts the connection to the server for a while. In some tunnels all requests wait for good, in others they fail at once; some of these
/// still get through, but their answers don't.
/// </summary>
internal sealed class Tunnel(HeadlessGame game, Random random)
{
    private double _begin = double.PositiveInfinity;
    private double _end = double.PositiveInfinity;
    private bool _isSilent;

    public bool IsBehind => Behind >= 0;

    /// <summary>The seconds since it ended.</summary>
    public double Behind => Now - _end;

    public bool IsInside => Now >= _begin && Now < _end;

    private double Now => game.Loop.RealTime.Seconds;

    public void Dig(double ahead, double length) => (_begin, _end, _isSilent) = (Now + ahead, Now + ahead + length, random.Next(2) == 0);

    public async Task<HttpResponseMessage> Pass(HttpRequestMessage request, Passage pass, CancellationToken cancellation)
    {
        if (!IsInside)
        {
            return await pass(request, cancellation);
        }

        if (_isSilent)
        {
            return await Network.Vanish(game.Loop, request, cancellation);
        }

        bool isHeard;
        lock (random)
        {
            isHeard = random.Next(3) == 0;
        }

        if (isHeard)
        {
            (await pass(request, cancellation)).Dispose();
            return await Network.Cut();
        }

        return await Network.Refuse();
    }
}
