/*
 * Asks the server for a raid, shows the victim's village and lets the player dig up every pit
 * before the loot is settled. Play sets up the view and hands Finish to Stay; Finish waits for
 * Dig, whose task completes with the last pit, and then reports to the server. The coins are added
 * to the player's balance only when the server answers with result 0.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Takes the player to somebody else's village, where he digs up what lies in the ground.</summary>
public sealed class RaidVisit(Stage stage, GameLoop loop, IPlayerController player, IRESTService rest, IAudioManager audio)
    : VillageVisit(stage, loop)
{
    private const float PitSize = 270;

    /// <summary>Over when the player is back; a village that can't be shown costs him nothing but the visit.</summary>
    public async Task Play()
    {
        if (await rest.Get<PlayerRaidRequest, PlayerRaidResponse>(new PlayerRaidRequest()) is not { } raid)
            return;

        VillageSketch view = new() { TakesTouch = true, Alpha = 0 };
        view.Visit(raid.village, raid.victim.name);
        await Stay(view, () => Finish(view, raid));
    }

    private async Task Finish(VillageSketch view, PlayerRaidResponse raid)
    {
        await Dig(view, raid);
        // The indexes of the pits are sent joined by dashes, so 4 pits give 0-1-2-3, in whatever
        // order they were clicked. No answer, or any other result, leaves the balance as it was.
        if (await rest.Get<VillageFinishRaidRequest, VillageFinishRaidResponse>(
            new VillageFinishRaidRequest(string.Join('-', Enumerable.Range(0, raid.pits.Count)))) is { result: 0 })
        {
            player.SetCoinsValue(player.Model.MoneyAmount.CurrentValue + (raid.clearCoins * raid.multiplier));
        }
    }

    // The first dig finds the first treasure, whichever pit it is.
    private Task Dig(VillageSketch view, PlayerRaidResponse raid)
    {
        TaskCompletionSource allDug = new();
        // Shared by the handlers of all pits: it is both the number of finished digs and the index
        // of the next treasure.
        int digs = 0;
        for (int place = 0; place < raid.pits.Count; place++)
        {
            // Pits are 270 wide and start 315 apart, at 90, 405, 720 and so on, which leaves gaps
            // of 45.
            Button pit = new(new ButtonStyle(Pictures.RaidPitClosed, Pictures.RaidPitClosed, Pictures.RaidPitClosed)) { Place = (90 + (315 * place), 1400, PitSize, PitSize) };
            pit.Clicked += () =>
            {
                Open(view, pit, raid.pits[digs].coins * raid.multiplier);
                if (++digs == raid.pits.Count)
                    allDug.SetResult();
            };
            view.Add(pit);
        }

        return allDug.Task;
    }

    private void Open(VillageSketch view, Button pit, long coins)
    {
        // A pit may count only once; a second click on it would use up the treasure of another
        // pit.
        pit.Enabled = false;
        audio.PlaySound(coins > 0 ? Sounds.SlotgameCoindrops : Sounds.MainBubblePop);
        Label find = coins > 0
            ? new Label("+" + StringFormatHelper.ConvertValueToSuffixedFormat(coins, 1000, 2)) { Font = Fonts.MainButton }
            : new Label(Texts.RaidEmptyLabel) { Font = Fonts.SmallButton };
        find.Place = (0, -20, PitSize, 70);
        view.Add(new Node
        {
            Position = pit.Position,
            Anchor = pit.Anchor,
            Size = pit.Size,
            Children = [new Picture(coins > 0 ? Pictures.RaidPitCoins : Pictures.RaidPitDug) { Anchor = Anchor.Stretch }, find],
        });
    }
}
