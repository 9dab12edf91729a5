/*
 * Turns the player's wish for one building into a server request and carries the answer back. The
 * view's StepWanted starts Build, whose answer replaces the held village and goes on to the
 * player's rating and coins. The view is redrawn from the subscription to the coin amount, not by
 * Build itself.
 */
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>Builds and repairs the player's village, one step at a time.</summary>
public sealed class VillageBuilder
{
    private readonly VillageSketch _view;
    private readonly IPlayerController _player;
    private readonly IRESTService _rest;
    private readonly IAudioManager _audio;
    private VillageParameters _village;
    private bool _isBusy;

    public VillageBuilder(VillageSketch view, VillageParameters village, IPlayerController player, IRESTService rest, IAudioManager audio)
    {
        (_view, _village, _player, _rest, _audio) = (view, village, player, rest, audio);
        _view.StepWanted += building => _ = Build(building);
        _player.Model.MoneyAmount.Subscribe(coins => _view.Show(_village, coins));
    }

    public async Task Build(HouseBonus building)
    {
        // A wish that comes while a request is under way is dropped, not queued.
        if (_isBusy)
            return;

        _isBusy = true;
        try
        {
            var answer = await _rest.Get<VillageUpgradeRequest, VillageUpgradeResponse>(new VillageUpgradeRequest(building));
            if (answer is null)
                return;

            if (answer.result == 0)
                _audio.PlaySound(Sounds.BuildingLevelUp);

            // Stored before the coins are set, because the redraw on a coin change reads this
            // field.
            _village = answer.village;
            _player.SetRatingValue(answer.rating);
            _player.SetCoinsValue(answer.coins);
        }
        finally
        {
            // Also reached after a null answer or an exception; otherwise no further step could be
            // started.
            _isBusy = false;
        }
    }
}
