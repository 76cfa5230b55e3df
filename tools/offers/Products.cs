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
{
    if (!line.StartsWith('|'))
    {
        ReadTable(table);
        table.Clear();
    }
    else if (!line.StartsWith("|---"))
        table.Add([.. line.Trim('|', ' ').Split('|').Select(cell => cell.Replace("`", "").Trim())]);
}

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

void ReadTable(List<string[]> table)
{
    if (table is not [var head, .. var rows]) return;
    if (head is ["Product id", "USD", "Rewards"])
    {
        foreach (var row in rows) AddProduct(row[0], row[1], row[2]);
    }
    else if (head is ["Tier", "Product ids"])
    {
        foreach (var row in rows) tiers.Add($"    [\"{row[1].Replace(", ", "\", \"")}\"]");
    }
    else if (head.Skip(1).All(family => family.Contains('{')))
    {
        for (int column = 1; column < head.Length; column++)
            foreach (var row in rows)
                if (row[column].Split(": ") is [var price, var rewards])
                    AddProduct(Regex.Replace(head[column], "{.*}", row[0]), price, rewards);
    }
}

void AddProduct(string id, string price, string rewards)
{
    rewards = rewards == "none" ? ""
        : rewards.Replace("TimeLimitedBooster 1 with text (below)", "BoosterShovel 10 min");
    string message = Regex.IsMatch(id, "^(n?welcome_|ndailyoffer_\\d)") ? ", \"msg\": \"percentage_more\""
        : id.StartsWith("buyonegetonefree") ? ", \"msg\": \"free\""
        : id.StartsWith("loyaltypack") ? ", \"msg\": \"only_for_you\"" : "";
    string product = $"{{\"priceUSD\": {price}, \"rewards\": \"{rewards}\"{message}}}";
    products.Add($"    \"{id}\": {product}");
    if (id.StartsWith("nap_t")) products.Add($"    \"{id}_ios\": {product}");
}
