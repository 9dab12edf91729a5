using System.Globalization;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Hud;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>Spins the reels, and shows what the server says they have brought.</summary>
public sealed class SlotGameController
{
    private const double PauseBetweenReels = 0.25;

    private static readonly int[] Bets = [1, 2, 3];

    private readonly SlotGameView _view;
    private readonly IPlayerController _player;
    private readonly IRESTService _rest;
    private readonly ISyncDataManager _sync;
    private readonly IAudioManager _audio;
    private readonly GameLoop _loop;
    private readonly AttackVisit _attack;
    private readonly RaidVisit _raid;
    private int _bet;

    public SlotGameController(
        SlotGameView view, IPlayerController player, IRESTService rest, ISyncDataManager sync, IAudioManager audio, GameLoop loop, AttackVisit attack, RaidVisit raid)
    {
        (_view, _player, _rest, _sync, _audio, _loop, _attack, _raid) = (view, player, rest, sync, audio, loop, attack, raid);
        _view.Spin.Clicked += () => _ = Spin();
        _view.Bet.Clicked += () => ShowBet((_bet + 1) % Bets.Length);
        _player.Model.DynamicEnergyAmount.Subscribe(ShowEnergy);
        ShowBet(0);
    }

    public bool IsSpinning { get; private set; }

    public async Task Spin()
    {
        int bet = Bets[_bet];
        if (IsSpinning || _player.Model.EnergyAmount.CurrentValue < bet)
            return;

        IsSpinning = true;
        _view.Spin.Interactable = _view.Bet.Interactable = false;
        try
        {
            await Play(bet);
        }
        finally
        {
            IsSpinning = false;
            _view.Spin.Interactable = _view.Bet.Interactable = true;
        }
    }

    private async Task Play(int bet)
    {
        _view.Banner.Text = "";
        foreach (var glow in _view.Glows)
            glow.Visible = false;

        foreach (var reel in _view.Reels)
            reel.Roll();

        _player.SetEnergyValue(_player.Model.EnergyAmount.CurrentValue - bet);
        var answer = await _rest.Post<SlotMachineTurnRequest, SlotMachineTurnResponse>(new SlotMachineTurnRequest { multiplier = bet });
        var turn = answer?.slotMachineTurn;
        await Stop(turn);
        if (turn is not null)
            Show(turn);

        await (ThreeOf(turn) switch
        {
            SlotType.Attack => _attack.Play(),
            SlotType.Raid => _raid.Play(),
            _ => Task.CompletedTask,
        });

        _sync.Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
    }

    private static SlotType? ThreeOf(SlotMachineTurnParameters? turn) =>
        turn is { outOfEnergy: false } && turn.leftTarget == turn.middleTarget && turn.middleTarget == turn.rightTarget ? turn.leftTarget : null;

    // A spin that the server never answered stops on three symbols that win nothing.
    private async Task Stop(SlotMachineTurnParameters? turn)
    {
        SlotType[] symbols = turn is null ? [SlotType.Attack, SlotType.Defence, SlotType.Energy] : [turn.leftTarget, turn.middleTarget, turn.rightTarget];
        for (int i = 0; i < symbols.Length; i++)
        {
            var stopping = _view.Reels[i].Stop(symbols[i]);
            await (i == symbols.Length - 1 ? stopping : Task.Delay(TimeSpan.FromSeconds(PauseBetweenReels), _loop.GameTime));
            _audio.PlaySound(Sounds.SlotgameDrumStop);
        }
    }

    private void Show(SlotMachineTurnParameters turn)
    {
        _player.SetNumSpins(turn.numSpins);
        if (turn.shield > 0)
            _player.SetGuardValue(Math.Min(DefenceValueViewController.Most, _player.Model.GuardAmount.CurrentValue + turn.shield));

        if (ThreeOf(turn) is not null)
        {
            foreach (var glow in _view.Glows)
                glow.Visible = true;
        }

        if (turn.coins > 0)
            _audio.PlaySound(Sounds.SlotgameCoindrops);

        switch (ThreeOf(turn))
        {
            case SlotType.Attack:
                _view.Banner.SetKey(Texts.SlotAttak);
                break;
            case SlotType.Raid:
                _view.Banner.SetKey(Texts.SlotRaid);
                break;
            default:
                long won = turn.coins + turn.energy;
                _view.Banner.Text = won > 0 ? "+" + StringFormatHelper.ConvertValueToThousedFormat(won) : "";
                break;
        }
    }

    private void ShowBet(int bet)
    {
        _bet = bet;
        _view.BetText.SetKey(Texts.SlotBet, Bets[bet]);
    }

    private void ShowEnergy(float energy)
    {
        long most = Math.Max(1, _player.Model.MaxEnergy.CurrentValue);
        _view.EnergyFill.Fill = Math.Clamp(energy / most, 0, 1);
        _view.EnergyText.Text = string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(energy)} / {most}");
    }
}
