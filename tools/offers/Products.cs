// Writes assets/offers/Products.json, everything that is sold for real money, from price tables in Markdown:
//
//     dotnet run tools/offers/Products.cs -- TABLES.md
//
// There are three kinds of tables. The first has a row for each price and a column for each family of products, the
// second a row for each product. The third says which products show that a player spends little or much:
//
//     | n | ngold_{n}         | or   | Product id | USD  | Rewards   |   and   | Tier | Product ids      |
//     | 1 | 1.99: Coin 1500   |      | ngold_1    | 1.99 | Coin 1500 |         | 1    | ngold_1, ngold_2 |

using System.Text.RegularExpressions;

List<string> products = [], tiers = [];
List<string[]> table = [];
foreach (string line in File.ReadLines(args[0]).Append(""))
    if (!line.StartsWith('|')) Take(table);
    else if (!line.StartsWith("|---"))
        table.Add([.. line.Trim('|', ' ').Split('|').Select(cell => cell.Replace("`", "").Trim())]);

File.WriteAllText("assets/offers/Products.json", $$"""
    {
      // What a purchase says of the player: the lists go from small to large.
      "segmentationMap": [
    {{string.Join(",\n", tiers)}}
      ],
      "allProducts": {
    {{string.Join(",\n", products)}}
      }
    }

    """);
Console.WriteLine($"{products.Count} products, {tiers.Count} tiers");

void Take(List<string[]> table)
{
    if (table is [var head, .. var rows])
        if (head is ["Product id", "USD", "Rewards"]) foreach (var row in rows) Add(row[0], row[1], row[2]);
        else if (head is ["Tier", "Product ids"])
            foreach (var row in rows) tiers.Add($"    [\"{row[1].Replace(", ", "\", \"")}\"]");
        else if (head.Skip(1).All(family => family.Contains('{')))
            for (int at = 1; at < head.Length; at++)
                foreach (var row in rows)
                    if (row[at].Split(": ") is [var price, var rewards])
                        Add(Regex.Replace(head[at], "{.*}", row[0]), price, rewards);
    table.Clear();
}

void Add(string id, string price, string rewards)
{
    rewards = rewards == "none" ? ""
            : rewards.Replace("TimeLimitedBooster 1 with text (below)", "BoosterShovel 10 min");
    string msg = Regex.IsMatch(id, "^(n?welcome_|ndailyoffer_\\d)") ? ", \"msg\": \"percentage_more\""
        : id.StartsWith("buyonegetonefree") ? ", \"msg\": \"free\""
        : id.StartsWith("loyaltypack") ? ", \"msg\": \"only_for_you\"" : "";
    string what = $"{{\"priceUSD\": {price}, \"rewards\": \"{rewards}\"{msg}}}";
    products.Add($"    \"{id}\": {what}");
    if (id.StartsWith("nap_t")) products.Add($"    \"{id}_ios\": {what}");
}
