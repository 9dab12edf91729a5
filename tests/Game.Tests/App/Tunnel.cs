using HoardQuest.Engine.Hosting;

namespace HoardQuest.Game.Tests.App;

/// <summary>Cuts the connection to the server for a while. Some requests still get through, but their answers don't.</summary>
internal sealed class Tunnel(HeadlessGame game, Random random)
{
    private double _begin = double.PositiveInfinity;
    private double _end = double.PositiveInfinity;

    public bool IsBehind => Behind >= 0;

    /// <summary>The seconds since it ended.</summary>
    public double Behind => Now - _end;

    public bool IsInside => Now >= _begin && Now < _end;

    private double Now => game.Loop.RealTime.Seconds;

    public void Dig(double ahead, double length) => (_begin, _end) = (Now + ahead, Now + ahead + length);

    public async Task<HttpResponseMessage> Pass(HttpRequestMessage request, Passage pass, CancellationToken cancellation)
    {
        if (!IsInside)
        {
            return await pass(request, cancellation);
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
