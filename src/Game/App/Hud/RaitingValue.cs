/*
 * Shows the rating on a HUD button and keeps it up to date through subscriptions that last as long
 * as the button. A press runs OpenLeaderboard, which updates the tournament first and opens its
 * window only when that has succeeded.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Slot;
using R3;
using ITournamentController = HoardQuest.Game.LiveEvents.Leaderboard.ITournamentController;

namespace HoardQuest.Game.App.Hud;

/// <summary>The player's rating; a press shows how others do.</summary>
public sealed class RaitingValue : Button
{
    private static readonly ButtonStyle Counter =
        new(Pictures.HudCounter, Pictures.HudCounter, Pictures.HudCounter) { Unit = 0.95f, Sinks = 4, FaceIsHigher = 0 };

    /// <summary>An answer that comes sooner needs no excuse.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.2);

    private readonly Label _text = new("") { Font = Fonts.Counter, Place = (42, 14, 142, 64) };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly Live<ISlotGameController> _slotMachine = null!;
    [Inject] private readonly Live<ITournamentController> _tournament = null!;
    [Inject] private readonly GameLoop _loop = null!;

    public RaitingValue()
        : base(Counter, new Picture(Pictures.IconTrophy) { Place = (-38, 6, 80, 80) }) =>
        Face.Add(_text);

    protected override void Created()
    {
        base.Created();
        _player.RaitingAmount.Subscribe(rating => _text.Text = rating.ToString(CultureInfo.InvariantCulture)).AddTo(Lifetime);
        // The first value only fills the label; the pop is for changes after it.
        _player.RaitingAmount.Skip(1).Subscribe(_ => _text.Pop()).AddTo(Lifetime);
        Clicked += () => OpenLeaderboard().Forget();
    }

    private async Task OpenLeaderboard()
    {
        if (!_slotMachine.Value.DisableAutospin())
        {
            return;
        }

        // Set before the first await, so a second press can't start another update meanwhile.
        Interactable = false;
        IWindow? excuse = null;
        try
        {
            var update = _tournament.Value.Update();
            // An answer after 0.1 seconds shows no loader; one after 0.5 seconds has it on screen
            // from 0.2 until the finally block closes it.
            if (await Task.WhenAny(update, Task.Delay(Patience, _loop.RealTime)) != update)
            {
                excuse = _windowManager.ShowWindow(WaitLoaderWindow.ID, [Texts.LoadingScoreboardText.Key]);
            }

            // WhenAny doesn't throw when the update fails, but this does. The button is then freed
            // and TournamentWindow stays closed.
            await update;
        }
        finally
        {
            excuse?.Close();
            Interactable = true;
        }

        _windowManager.ShowWindow(nameof(TournamentWindow));
    }
}
