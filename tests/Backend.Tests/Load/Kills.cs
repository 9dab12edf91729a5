/*
 * Runs servers one after another on the same data folder and kills each at a random moment while
 * players spin. The players of one round return to the server of the next, where Spinner compares
 * its own sums with what the server has kept, and throws if they differ.
 */
namespace HoardQuest.Backend.Tests.Load;

/// <summary>Kills a server at random moments while players spin, and looks whether it forgets anything.</summary>
internal static class Kills
{
    private const int PlayersAtOnce = 4;

    /// <returns>The spins that were answered.</returns>
    public static async Task<long> Play(int kills)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-kills-").FullName;
        // The seed is the number of kills, so runs with equal numbers draw the same thresholds.
        Random random = new(kills);
        Spinner[] players = [];
        long answered = 0;
        for (int i = 0; i <= kills; i++)
        {
            using var server = await ServerProcess.Start(folder);
            foreach (var player in players)
            {
                await player.Return(server.Client);
            }

            // Added after Return, so the spin that each player sends there counts too.
            answered += players.Sum(player => player.Spins);
            players = await Task.WhenAll(Enumerable.Range(0, PlayersAtOnce).Select(_ => Spinner.Join(server.Client)));
            var spinning = Task.WhenAll(players.Select(SpinOn));
            int enough = random.Next(10, 60);
            // Also ends when the spinning is over, since players without energy might never reach
            // the threshold.
            while (players.Sum(static player => player.Spins) < enough && !spinning.IsCompleted)
            {
                await Task.Delay(1);
            }

            server.Kill();
            await spinning;
        }

        if (Directory.GetFiles(folder, "*damaged*") is { Length: > 0 } damaged)
        {
            throw new InvalidOperationException($"A kill has damaged the database: {damaged[0]}");
        }

        Directory.Delete(folder, recursive: true);
        return answered;
    }

    private static async Task SpinOn(Spinner player)
    {
        try
        {
            while (await player.Spin())
            {
            }
        }
        catch (Exception error) when (error is HttpRequestException or IOException)
        {
            // Killed; the next server will be asked.
        }
    }
}
