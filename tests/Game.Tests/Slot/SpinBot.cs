using System.Diagnostics;
using System.Net;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Tests.Slot;

/// <summary>
/// A player who does nothing but spin, in the real game with a server of its own. After each spin the game must show what the server has
/// booked, whatever happens on the way between them.
/// </summary>
internal sealed class SpinBot
{
    private const int TroubleEvery = 10;
    private const int LossesInARow = 8;
    private const int BetEvery = 7;
    private const int Patience = 15;
    private const int StepsOfTheLongestSpin = 60 * 60 * 5;

    private static readonly TimeSpan LongestSpin = TimeSpan.FromSeconds(30);

    private readonly PlayedGame _game;
    private readonly Dictionary<string, int> _outcomes = [];
    private Func<SpinBot, Action>? _betweenSpins;
    private string? _lost;
    private int _losses;
    private int _calls;

    private SpinBot(PlayedGame game)
    {
        _game = game;
        Machine.SlotGameResultFinishedSpin.Subscribe(Count);
    }

    public PlayedGame Game => _game;

    /// <summary>How often each outcome came.</summary>
    public IReadOnlyDictionary<string, int> Outcomes => _outcomes;

    private SlotGameModel Machine => _game.Container.Resolve<SlotGameModel>();

    private IPlayerModel Player => _game.Container.Resolve<IPlayerModel>();

    /// <summary>Lets a new player spin so many times.</summary>
    /// <param name="spins">How often the player spins.</param>
    /// <param name="hasTrouble">Whether every tenth call goes wrong.</param>
    /// <param name="seed">Decides what the server draws.</param>
    /// <param name="tuning">The amounts that the server plays with, if not the usual ones.</param>
    /// <param name="betweenSpins">What the player does after each spin. Returns a check, which runs on a good connection.</param>
    public static IReadOnlyDictionary<string, int> Play(
        int spins, bool hasTrouble, int seed = 1, string? tuning = null, Func<SpinBot, Action>? betweenSpins = null)
    {
        SpinBot? bot = null;
        PlayedGame.Play(
            game =>
            {
                bot = new SpinBot(game) { _betweenSpins = betweenSpins };
                bot.Spin(spins, hasTrouble);
            },
            server: options => options with
            {
                Random = new Random(seed),
                TokenLifetime = TimeSpan.FromDays(36_500),
                TuningFolder = tuning ?? options.TuningFolder,
            });
        return bot!.Outcomes;
    }

    private void Spin(int spins, bool hasTrouble)
    {
        for (int spin = 1; spin <= spins; spin++)
        {
            if (spin % BetEvery == 0)
            {
                _game.Click(_game.Stage.Find<SlotGameView>()!.ButtonRateIncrease);
            }

            if (Player.EnergyAmount.CurrentValue < Machine.CurrentRate.Value.BetValue)
            {
                Rest();
            }

            _game.Network.Trouble = hasTrouble ? MakeTrouble : null;
            // Now and then a window opens just where the player wants to press. Then another press is needed.
            int steps = 0;
            long began = Stopwatch.GetTimestamp();
            while (_outcomes.Values.Sum() < spin)
            {
                _game.Click(_game.Stage.Find<SlotGameView>()!.SpinButtonViewController);
                while (!IsOver())
                {
                    PlayVisit();
                    _game.Step();
                    FailIfStuck(spin, ++steps, began);
                }

                FailIfStuck(spin, ++steps, began);
            }

            var check = _betweenSpins?.Invoke(this);
            _game.Network.Trouble = null;
            check?.Invoke();
            Compare(spin);
        }
    }

    // On a busy machine, five minutes of the game may pass before the connection to the server is back.
    private void FailIfStuck(int spin, int steps, long began)
    {
        if (steps > StepsOfTheLongestSpin && Stopwatch.GetElapsedTime(began) > LongestSpin)
        {
            var open = _game.Container.Resolve<IWindowManager>().GetWindows().Select(static window => window.WindowId);
            throw new InvalidOperationException(
                $"Spin {spin} never ends: {string.Join(", ", open)} open, "
                + $"reels turning {Machine.SpinIsRoll.Value}, waiting {Machine.IsWaiting.Value}, "
                + $"energy {Player.EnergyAmount.CurrentValue}, bet {Machine.CurrentRate.Value.BetValue}.");
        }
    }

    // Comes back when the energy is full again.
    private void Rest()
    {
        _game.ServerTime.Advance(TimeSpan.FromHours(9));
        _game.Await(_game.Rest.Get(new RaidVictimRequest()));
        _game.Container.Resolve<ISyncDataManager>().Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
    }

    private bool IsOver()
    {
        var windows = _game.Container.Resolve<IWindowManager>().GetWindows();
        foreach (var window in windows)
        {
            window.Close();
        }

        return windows.Length == 0 && !Machine.SpinIsRoll.Value
            && Machine.IsWaiting.Value == SlotGameModel.WaitingType.None && IsAtMachine();
    }

    // Strikes a building, or digs wherever possible, and goes home.
    private void PlayVisit()
    {
        if (_game.Stage.Scene is not MainScene)
        {
            PlaySiege();
            return;
        }

        if (Machine.IsWaiting.Value == SlotGameModel.WaitingType.None)
        {
            return;
        }

        switch (_game.Stage.Scene!.Container.Resolve<VillageController>().Current)
        {
            case AttackVillageController attack:
                attack.OnHouseClicked(HouseBonus.TownHall);
                break;
            case RaidVillageController { UndiggedPits: [{ IsOn: true } pit, ..] }:
                _game.Click(pit);
                break;
        }

        if (_game.Stage.FindAll<VisitEndPanel>().FirstOrDefault(static panel => panel.IsOn) is { } end)
        {
            end.CloseButton.Click();
        }
    }

    // After a conquest the player is in the new village.
    private bool IsAtMachine()
    {
        if (_game.Stage.Scene is not MainScene { Ready.CurrentValue: true, Switcher: var screens })
        {
            return false;
        }

        if (screens.CurrentSectorName != ChunksSettings.SlotGame)
        {
            screens.MoveToSectorByName(ChunksSettings.SlotGame);
        }

        return !screens.IsInTransition;
    }

    // Throws a stone or puts down a riot, if possible, and goes home as soon as that is allowed.
    private void PlaySiege()
    {
        if (_game.Stage.Scene is not CampaignSceneController { Ready.CurrentValue: true } map)
        {
            return;
        }

        var campaign = map.Container.Resolve<ICampaignController>();
        foreach (var city in campaign.Cities.Select(static city => city.Model).ToArray())
        {
            switch (city.State)
            {
                case CityState.Enemy:
                    campaign.Attack(city.Id);
                    break;
                case CityState.Resistance:
                    campaign.Defeat(city.Id);
                    break;
            }
        }

        _game.Stage.Find<CampaignHud>()!.ButtonToMap.Button.Click();
    }

    // What the game has told the server may still be on its way.
    private void Compare(int spin)
    {
        for (int second = 0; ; second++)
        {
            var booked = _game.ReadPlayer();
            var shown = (Player.MoneyAmount.CurrentValue, Player.EnergyAmount.CurrentValue, Player.DuelTokensAmount.CurrentValue);
            if (shown == (booked.coins, booked.energy, booked.duelTokens))
            {
                return;
            }

            if (second == Patience)
            {
                throw new InvalidOperationException($"After spin {spin} the game shows {shown}, and the server has booked {booked}.");
            }

            _game.Run(1);
        }
    }

    private void Count(SlotValueResult result)
    {
        string outcome = result.MatchValue?.ToString() ?? "nothing";
        _outcomes[outcome] = _outcomes.GetValueOrDefault(outcome) + 1;
    }

    private async Task<HttpResponseMessage> MakeTrouble(HttpRequestMessage request, Passage pass, CancellationToken cancellation)
    {
        string? id = request.Headers.TryGetValues("Request-Id", out var ids) ? ids.First() : null;
        if (id is not null && id == _lost && Interlocked.Decrement(ref _losses) > 0)
        {
            return await Lose(request, pass, cancellation);
        }

        int call = Interlocked.Increment(ref _calls);
        if (call % TroubleEvery != 0)
        {
            return await pass(request, cancellation);
        }

        switch (call / TroubleEvery % 5)
        {
            case 0:
                return await Network.Refuse();
            case 1:
                return await Lose(request, pass, cancellation);
            case 2:
                // The game doesn't get through by itself, and has to ask the player.
                _losses = LossesInARow;
                _lost = request.RequestUri!.AbsolutePath.Contains("guest/random", StringComparison.Ordinal) ? id : null;
                return await Lose(request, pass, cancellation);
            case 3:
                (await pass(request, cancellation)).Dispose();
                return await Network.Answer(HttpStatusCode.InternalServerError);
            default:
                using (_game.Game.Loop.LetTimePass())
                {
                    await Task.Delay(TimeSpan.FromSeconds(9), _game.Game.Loop.RealTime, cancellation);
                }

                return await pass(request, cancellation);
        }
    }

    // The server books the call, but its answer never reaches the game.
    private static async Task<HttpResponseMessage> Lose(HttpRequestMessage request, Passage pass, CancellationToken cancellation)
    {
        (await pass(request, cancellation)).Dispose();
        return await Network.Cut();
    }
}
